#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/shop/ShopManager.h"
#include "game/shop/UI_PurchaseSheet.h"
#include "tests/GameTest.h"

namespace {

class StoreTest : public GameTest {
protected:
    static constexpr const char* Panda = "ZIM_TROOP_SMOL_PANDA_01";

    static Purchases& Store() { return Services::The().purchases; }
    static int Gems() { return UserAccountManager::Instance()->GetGems(); }
    static int Pandas() { return UserAccountManager::Instance()->m_UserData.GetSpecificTroopOwnedCount(Panda); }
    static void Buy(const char* product) { ShopManager::Instance()->BuyProductID(product); }
    void Settle() // the disk keeps its own time
    {
        for (int i = 0; i < 4; ++i) {
            Step(0.1);
            Services::The().disk.Wait();
        }
    }
    void Restart()
    {
        StartGame();
        Settle();
        while (OpenScreens() != "")
            PressBackKey();
    }
    bool HasLog() const
    {
        Services::The().disk.Wait();
        std::error_code error;
        for (const auto& copy : std::filesystem::directory_iterator(m_Folder / "data/Server/production", error))
            if (copy.path().filename().string().starts_with("LOG~"))
                return true;
        return false;
    }
};

TEST_F(StoreTest, AStopAtAnyMomentNeitherLosesNorDoublesAPurchase)
{
    struct Stop {
        const char *product, *after, *before; // steps of the disk
        int gems, pandas;
    };
    constexpr const char *Sell = "write Server/store.dat", *Finish = Sell, *Save = "write preferences";
    int gems = 0, pandas = 0;
    for (const Stop& stop : { Stop { "gemPackage1", "", Sell, 0, 0 }, Stop { "gemPackage1", Sell, Save, 300, 0 },
             Stop { "gemPackage1", Sell, Finish, 300, 0 },
             Stop { "troopPandaPyjamas", "write Data/troop.dat", Save, 0, 1 },
             Stop { "troopPandaPyjamas", Sell, Finish, 0, 1 } }) {
        SCOPED_TRACE(fmt::format("{} stopped after \"{}\" before {}", stop.product, stop.after, stop.before));
        Settle();
        Services::The().disk.m_BeforeStep = [&, seen = *stop.after == 0](const std::string& step) mutable {
            if (seen && step == stop.before)
                return false;
            seen |= step == stop.after;
            return true;
        };
        Buy(stop.product);
        Settle();
        EXPECT_TRUE(Services::The().disk.IsDead());
        Kill();
        Restart();
        EXPECT_EQ(Gems(), gems += stop.gems);
        EXPECT_EQ(Pandas(), pandas += stop.pandas);
        EXPECT_TRUE(Store().Unfinished().empty());
    }
}

TEST_F(StoreTest, ASilentStoreIsGivenUpAndItsPurchaseArrivesOnceWithTheNextStart)
{
    Store().m_Conduct = Conduct::StaySilent;
    Buy("starterGemPackage1");
    Step(25);
    EXPECT_TRUE(IsShown("UI_Loading"));
    Step(6);
    EXPECT_FALSE(IsShown("UI_Loading"));
    EXPECT_EQ(TextOf("UI_Popup/Title"), "STORE ERROR");
    EXPECT_EQ(Gems(), 0);
    for (int start = 0; start < 2; ++start) {
        Quit();
        Restart();
        EXPECT_EQ(Gems(), 1200);
        EXPECT_EQ(PlayerPreferenceInterface::Instance()->GetStarterPackPurchased(), 1);
    }
}

TEST_F(StoreTest, WhatNobodyKnowsStaysInTheStore)
{
    Store().Open({ { .id = "moonPackage", .price = "$9.99" } });
    Store().Buy("moonPackage");
    for (int start = 0; start < 2; ++start) {
        Quit();
        StartGame();
        Step(0.5);
        EXPECT_EQ(TextOf("UI_Popup/Title"), "STORE ERROR");
        EXPECT_EQ(Store().Unfinished().size(), 1);
    }
}

TEST_F(StoreTest, APurchaseThatHeThinksBetterOfLeavesNoTrace)
{
    Store().m_OpenSheet = &UI_PurchaseSheet::Open;
    Buy("gemPackage1");
    Buy("gemPackage2"); // a second press
    Step(60);
    EXPECT_EQ(OpenScreens(), "UI_PurchaseSheet");
    Tap("UI_PurchaseSheet/Buttons/Buy");
    EXPECT_EQ(TextOf("Messages/Message"), "Not enough pocket money yet!");
    Tap("UI_PurchaseSheet/Buttons/Cancel");
    Step(0.5);
    EXPECT_EQ(OpenScreens(), "");
    EXPECT_EQ(Gems(), 0);
    EXPECT_FALSE(HasLog());

    Time::SetUnix(Time::Unix() + 7 * 86400);
    Restart();
    Store().m_OpenSheet = &UI_PurchaseSheet::Open;
    Buy("gemPackage1");
    Step(0.5);
    Tap("UI_PurchaseSheet/Buttons/Buy");
    Step(0.5);
    EXPECT_EQ(Gems(), 300);
    EXPECT_EQ(Store().Purse(), 1);
    EXPECT_TRUE(HasLog());
}

}
