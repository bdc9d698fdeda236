#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/shop/ShopManager.h"
#include "game/shop/ShopProductsDataManager.h"
#include "game/shop/UI_SeasonalShop.h"
#include "game/shop/UI_ShopCard.h"
#include "game/ui/PlayerUIManager.h"
#include "tests/GameTest.h"

namespace {

class GemShopTest : public GameTest {
protected:
    static UserAccountManager& Player() { return *UserAccountManager::Instance(); }
    static UI_BottomSlidingPanel& Menu() { return *UI_BottomSlidingPanel::Instance(); }
    void OpenShop(UI_SeasonalShop::Page page)
    {
        Tap("Menu/Arrow");
        Step(0.5);
        Menu().OnClickCategoryBarButton(UI_BottomSlidingPanel::GEM_SHOP);
        PlayerUIManager::Instance()->m_SeasonalShop->OnTapGemButton(page);
        Step(0.1);
    }
    int PriceOf(const char* card) const { return std::stoi(TextOf(fmt::format("{}/Buy", card))); }
    static int StarterPack() { return ShopProductsDataManager::GetShopProductData("starterGemPackage1")->m_Amount; }
    void Buy(const char* card)
    {
        Tap(fmt::format("{}/Buy", card));
        Step(0.3);
        Tap("UI_Popup/Buttons/Confirm");
        Step(0.3);
    }
};

TEST_F(GemShopTest, AHouseWaitsInTheBagAndTheMenuClosesWithOnePress)
{
    OpenShop(UI_SeasonalShop::BUILDINGS);
    Player().IncrementGems(PriceOf("UI_GemShelf/A")); // exactly enough
    Buy("UI_GemShelf/A");
    EXPECT_EQ(Player().GetGems(), 0);
    const auto& houses = Player().m_UserData.m_AllBuildingData.m_AllCreatedBuildingData;
    ASSERT_EQ(houses.size(), 1);
    EXPECT_FALSE(houses[0]->m_Placed);

    Tap("Menu/Arrow");
    EXPECT_FALSE(Menu().m_IsPanelOpen);
    Step(0.5);
    Tap("Menu/Arrow");
    EXPECT_EQ(Menu().m_SelectedIndex, UI_BottomSlidingPanel::GEM_SHOP);
    Step(0.5);

    Buy("UI_GemShelf/B"); // he has nothing left
    EXPECT_EQ(TextOf("UI_Popup/Title"), "INSUFFICIENT GEMS");
    EXPECT_EQ(houses.size(), 1);
    Tap("UI_Popup/Buttons/Confirm");
    Step(0.1);
    EXPECT_TRUE(IsShown("GemShop/NoInternet"));
    Services::The().device.m_IsOnline = [] { return true; };
    Step(1.1);
    EXPECT_FALSE(IsShown("GemShop/NoInternet"));
    EXPECT_EQ(TextOf("UI_StoreShelf/A/Name"), "Starter Pack");
    Buy("UI_StoreShelf/A");
    Step(0.5);
    EXPECT_EQ(Player().GetGems(), StarterPack());
    EXPECT_EQ(TextOf("UI_StoreShelf/A/Name"), "Handful of Gems");
}

TEST_F(GemShopTest, TheStarterPackLeavesOtherPagesAlone)
{
    Services::The().device.m_IsOnline = [] { return true; };
    OpenShop(UI_SeasonalShop::PACKAGES);
    Tap("UI_StoreShelf/A/Buy");
    Step(0.3);
    Tap("UI_Popup/Buttons/Confirm");
    Step(0.1);
    EXPECT_EQ(Player().GetGems(), StarterPack()); // its card still shrinks
    PlayerUIManager::Instance()->m_SeasonalShop->OnTapGemButton(UI_SeasonalShop::TROOPS);
    Step(0.5);
    auto list = Find<RowList>("GemShop/List");
    list->Refresh();
    EXPECT_TRUE(list->RowOf(1)->Find("D")->IsActiveSelf());
}

TEST_F(GemShopTest, AfterANewTroopTheMenuIsAsItWas)
{
    auto comeBack = [&] {
        Step(2.5);
        EXPECT_EQ(ZimzimCameraManager::Instance()->GetCameraMode(), CameraMode::FOLLOW);
        PressBackKey();
        Step(1);
    };
    OpenShop(UI_SeasonalShop::TROOPS);
    Player().IncrementGems(PriceOf("UI_GemShelf/A"));
    Buy("UI_GemShelf/A");
    comeBack();
    EXPECT_TRUE(Menu().m_IsPanelOpen);
    EXPECT_EQ(Menu().m_SelectedIndex, UI_BottomSlidingPanel::GEM_SHOP);
    EXPECT_EQ(Player().GetGems(), 0);
    Tap("Menu/Arrow");
    Step(0.5);
    ShopManager::Instance()->BuyProductID("troopPandaPyjamas");
    comeBack();
    EXPECT_FALSE(Menu().m_IsPanelOpen);
}

TEST_F(GemShopTest, ADoubleClickOpensTheQuestionAndDoesNotAnswerIt)
{
    SetWindow(1600, 900);
    OpenShop(UI_SeasonalShop::BUILDINGS);
    int price = PriceOf("UI_GemShelf/A");
    Player().IncrementGems(price);
    for (double pause : { 0.2, 0.45, 0.5 }) {
        DoubleClick("UI_GemShelf/A/Buy", pause);
        EXPECT_TRUE(IsShown("UI_Popup")) << pause;
        EXPECT_EQ(Player().GetGems(), price);
        PressBackKey();
        Step(0.6);
    }
}

TEST_F(GemShopTest, WhatCannotBeGrantedCostsNothing)
{
    constexpr int Price = 7;
    Player().IncrementGems(Price);
    OpenShop(UI_SeasonalShop::TROOPS);
    Find<UI_SeasonalShopButton>("UI_GemShelf/A")->Initialise({ .m_ProductID = "ZIM_TROOP_NOBODY", .m_Price = Price });
    Buy("UI_GemShelf/A");
    EXPECT_EQ(Player().GetGems(), Price);
    EXPECT_THAT(m_Log.TakeErrors(), testing::Contains(testing::HasSubstr("Unable to find game object")));
}

}
