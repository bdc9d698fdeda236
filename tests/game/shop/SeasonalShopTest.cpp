#include "game/core/GlobalEvents/Gems.h"
#include "game/core/PrefabDataManager.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/screens/UI_Popup_ItemInfo.h"
#include "game/shop/RealSeasonalShopDataManager.h"
#include "game/shop/UI_RealSeasonalShop.h"
#include "game/troops/TowerShootingScript.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Button.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Popup.h"
#include "game/world/BuildingDataManager.h"
#include "tests/GameTest.h"

namespace {

class SeasonalShopTest : public GameTest {
protected:
    void SetUp() override { StartIn("07/10/2019"); }
    void StartIn(const std::string& date)
    {
        SetClock(date + " 12:00:00");
        StartGame();
        Step(1.2);
        PressBackKey(); // the calendar
        SetMoney(0);
    }
    static UserAccountManager& Player() { return *UserAccountManager::Instance(); }
    static void SetMoney(int amount)
    {
        Player().SetSeasonalCurrency(amount);
        GlobalEvents::SendSeasonalCurrencyChanged();
    }
    void Open(const char* tab)
    {
        Tap("HotButtons/UI_SeasonalShopHotButton");
        Step(0.3);
        Tap(fmt::format("UI_RealSeasonalShop/{}", tab));
    }
    Ref<SceneObject> Row(int index) const { return Find<RowList>("UI_RealSeasonalShop/Panel/List")->RowOf(index); }
    std::string Prices(int count) const
    {
        std::string prices;
        for (int i = 0; i < count; ++i)
            prices += Row(i)->Find("Buy")->Get<UI_Button>()->text->GetText() + " ";
        return prices;
    }
    void Buy(int index)
    {
        GameTest::Tap(Rect::Of(*Row(index)->Find("Buy"))->ScreenArea().Middle());
        Step(0.3);
    }
    bool HasNews() const { return IsShown("UI_SeasonalShopHotButton/Badge"); }
};

TEST_F(SeasonalShopTest, WhatHeCanBuyStandsFirstAndNothingMovesWhileHeBuys)
{
    Quit();
    StartIn("12/20/2019");
    SetMoney(145);
    Open("Troops");
    EXPECT_EQ(Prices(7), "$2.99 40 60 80 140 150 90 "); // 150 is too dear, 90 is locked
    SetMoney(70);
    EXPECT_EQ(Prices(7), "$2.99 40 60 80 140 150 90 ");
}

TEST_F(SeasonalShopTest, TwoQuickAnswersWithMoneyForOneBuyOneHouse)
{
    SetMoney(159);
    Open("Buildings");
    auto buy = Row(0)->Find("Buy")->Get<UI_Button>();
    buy->Clicked();
    buy->Clicked();
    for (int answer = 0; answer < 2; ++answer) {
        Step(0.6);
        Tap("UI_Popup/Buttons/Confirm");
    }
    EXPECT_EQ(Player().m_UserData.GetNumberOfBuildingsOwned(), 1);
    EXPECT_EQ(Player().GetSeasonalCurrency(), 79);
    EXPECT_EQ(TextOf("UI_RealSeasonalShop/First"), "1");
    EXPECT_EQ(TextOf("UI_Popup/Title"), "Not enough Ice Pops");
    Step(0.3);
    Tap("UI_Popup/Buttons/Confirm");
    EXPECT_EQ(OpenScreens(), "UI_RealSeasonalShop");
    EXPECT_TRUE(IsShown("UI_RealSeasonalShop/Panel/PackageList"));
}

TEST_F(SeasonalShopTest, ANewTroopIsShownOnTheIslandAndTheMenuIsAsBefore)
{
    int troops = 0;
    for (bool isMenuOpen : { false, true }) {
        for (int row : { 0, 1 }) { // for real money, and for the season's
            SetMoney(60);
            UI_Panel::Instance()->Open<UI_RealSeasonalShop>();
            Step(0.3);
            Tap("UI_RealSeasonalShop/Troops");
            Buy(row);
            Tap("UI_Popup/Buttons/Confirm");
            Step(1);
            EXPECT_EQ(OpenScreens(), "");
            EXPECT_EQ(Player().GetSeasonalCurrency(), row == 0 ? 60 : 0);
            EXPECT_EQ(Player().m_UserData.GetNumberOfTroopsOwned(), ++troops);
            Tap("TopBar/Bar/Back");
            Step(1);
            EXPECT_EQ(PlayerUIManager::Instance()->IsBuildMenuOpen(), isMenuOpen);
        }
        if (!isMenuOpen)
            Tap("Menu/Arrow");
        Step(0.5);
    }
}

TEST_F(SeasonalShopTest, ACardTellsWhoWalksAndOfWhichThemeHeIs)
{
    auto kind = [&](int row, const char* icon) {
        Tap(Rect::Of(*Row(row))->ScreenArea().min + Vector2(100, 100));
        Step(0.3);
        auto sign = Find<Image>(fmt::format("UI_Popup_ItemInfo/Item/{}/Icon", icon));
        std::string path = sign->Object().IsShown() ? sign->GetSprite()->Path() : "";
        PressBackKey();
        Step(0.3);
        return path.substr(path.rfind('/') + 1);
    };
    Quit();
    StartIn("12/20/2019");
    Open("Troops");
    EXPECT_EQ(kind(0, "Type"), "UI_ICON_TRAITS_GROUND"); // a train, for real money
    EXPECT_EQ(kind(0, "Season"), "");
    EXPECT_EQ(kind(1, "Season"), "UI_ICON_THEME_JOYFUL");
}

TEST_F(SeasonalShopTest, OnlyTheCardsOfWhatShootsSpeakOfPirates)
{
    Quit();
    StartIn("02/05/2019"); // the season sells a tower of spring rolls
    const auto& buildings = BuildingDataManager::Instance()->m_UnlockData;
    auto card = UI_Panel::Instance()->Open<UI_Popup_ItemInfo>(buildings.front());
    auto check = [&](const auto& item, const std::string& name) {
        auto building = PrefabDataManager::Instance()->GetBuildingPrefab(name);
        card->Initialise(item);
        EXPECT_EQ(card->Object().Find("Purpose")->IsActiveSelf(), bool(building->GetInChildren<TowerShootingScript>()))
            << name;
    };
    for (const auto& building : buildings)
        check(building, building.m_TechnicalName);
    for (const auto& building : RealSeasonalShopDataManager::Instance()->m_BuildingShopData)
        check(building, building.m_TechName);
}

TEST_F(SeasonalShopTest, AnotherCameraClosesOnlyWhatLiesOverTheShop)
{
    Open("Packages");
    UI_Popup::Ask({ .title = "ABOVE" });
    ZimzimCameraManager::Instance()->SetCameraMode(CameraMode::PICTURE);
    EXPECT_EQ(OpenScreens(), "UI_RealSeasonalShop");
}

TEST_F(SeasonalShopTest, TheBadgeTellsOfWhatHeCouldNotAffordWhenHeLastLooked)
{
    EXPECT_FALSE(HasNews());
    SetMoney(100);
    EXPECT_TRUE(HasNews());
    Open("Troops");
    Tap("UI_RealSeasonalShop/Close");
    EXPECT_FALSE(HasNews());
    SetMoney(110);
    EXPECT_FALSE(HasNews());
    SetMoney(130); // now for 120 too
    EXPECT_TRUE(HasNews());
}

}
