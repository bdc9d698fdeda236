#include "game/core/GlobalEvents/Buildings.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/ui/RowList.h"
#include "tests/GameTest.h"

namespace {

class BuildingsTabTest : public GameTest {
protected:
    void OpenAtHQLevel(int level)
    {
        SetHQLevel(level);
        Step(0.5);
        Tap("Menu/Arrow");
        Step(0.5);
        OpenTab(UI_BottomSlidingPanel::BUILDINGS);
    }
    void SetHQLevel(int level)
    {
        UserAccountManager::Instance()->SetHQLevel(level);
        GlobalEvents::SendHQLevelChangedEvent();
    }
    void OpenTab(int tab)
    {
        UI_BottomSlidingPanel::Instance()->OnClickCategoryBarButton(tab);
        Step(0.1);
    }
    int Rows() const { return Find<RowList>("List/Buildings")->Count(); }
};

TEST_F(BuildingsTabTest, ANewLevelOfTheHQShowsTheHousesItOpens)
{
    OpenAtHQLevel(24);
    int before = Rows();
    SetHQLevel(25);
    EXPECT_EQ(Rows(), before + 3);
    OpenTab(UI_BottomSlidingPanel::HQ);
    SetHQLevel(28);
    OpenTab(UI_BottomSlidingPanel::BUILDINGS);
    EXPECT_EQ(Rows(), before + 4);
}

TEST_F(BuildingsTabTest, TheFilterIsKeptForEachListAndForgottenByASecondTap)
{
    OpenAtHQLevel(24);
    int all = Rows();
    Tap("Counts/Filter");
    Tap("Race/SMOL");
    int smols = Rows();
    EXPECT_GT(smols, 0);
    EXPECT_LE(smols, all);
    Tap("BuildingType/TREE"); // nobody's
    EXPECT_EQ(Rows(), 0);
    EXPECT_TRUE(IsShown("Buildings/None"));
    OpenTab(UI_BottomSlidingPanel::TROOPS);
    EXPECT_FALSE(IsShown("Race/SMOL/Chosen"));
    OpenTab(UI_BottomSlidingPanel::BUILDINGS);
    EXPECT_EQ(Rows(), 0);
    Step(0.3);
    Tap("BuildingType/TREE");
    EXPECT_EQ(Rows(), smols);
    Tap("Availability/UNLOCKED"); // also those that can't be built yet
    Tap("Race/SMOL");
    EXPECT_GT(Rows(), 100);
    EXPECT_FALSE(IsShown("Buildings/None"));
}

TEST_F(BuildingsTabTest, WhatTheFilterFindsCanBePressedWhileItIsOpen)
{
    UserAccountManager::Instance()->SetKoins(1000000);
    OpenAtHQLevel(24);
    for (auto [width, height] : { std::pair(1080, 1920), { 768, 1024 }, { 1600, 900 } }) {
        SCOPED_TRACE(fmt::format("{} x {}", width, height));
        SetWindow(width, height);
        Tap("Counts/Filter");
        Step(0.3);
        Tap(Rect::Of(*Find<RowList>("List/Buildings")->RowOf(0)->Find("Buy"))->ScreenArea().Middle());
        EXPECT_TRUE(ZimzimCameraManager::Builds());
        Step(1);
        Tap("TopBar/Bar/Back");
        Step(1);
    }
}

TEST_F(BuildingsTabTest, WhoHasNoHouseForTroopsIsToldToBuildOne)
{
    OpenAtHQLevel(24);
    OpenTab(UI_BottomSlidingPanel::TROOPS);
    EXPECT_EQ(TextOf("Troops/None"), "No troops yet. Build them a house first.");
    UserAccountManager::Instance()->AddOwnedBuilding("BUILD_SMOL_BARRACKS_ALL_01_1STAR");
    GlobalEvents::SendNewBuildingPurchased();
    EXPECT_FALSE(IsShown("Troops/None"));
    Tap("Counts/Filter");
    Tap("Race/TECK");
    EXPECT_EQ(TextOf("Troops/None"), "No such troop. Try fewer filters.");
}

// Who builds ten houses in a row finds the button where he has pressed it before.
TEST_F(BuildingsTabTest, TheListStaysWhereItWasAfterAPurchase)
{
    OpenAtHQLevel(200);
    UserAccountManager::Instance()->SetKoins(1000000);
    auto list = Find<RowList>("List/Buildings");
    auto button = [&] { return Rect::Of(*list->RowOf(13)->Find("Buy"))->ScreenArea().Middle(); };
    list->ScrollTo(12, -60); // it rests between two rows, as a flick leaves it
    Step(0.1);
    Vector2 place = button();
    Tap(place);
    Step(1);
    Tap("Bar/Confirm");
    Step(2); // it lands, and the menu is back
    EXPECT_EQ(list->First(), 12);
    EXPECT_NEAR(button().y, place.y, 1);
}

}
