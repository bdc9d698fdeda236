#include "engine/ui/Screen.h"
#include "engine/ui/ScrollView.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Koins.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/Global_GameSettings.h"
#include "game/player/PlayerPreference.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/progression/TutorialManager.h"
#include "game/progression/UI_DialogueScript.h"
#include "game/screens/UI_Buildings.h"
#include "game/ui/PlayerUIManager.h"
#include "game/world/BuildingPlacement.h"
#include "game/world/Building_DataScript.h"
#include "game/world/MapManager.h"
#include "tests/GameTest.h"

namespace {

using State = TutorialQuestEnum;

class TutorialTest : public GameTest {
protected:
    void SetUp() override
    {
        m_FirstTutorialStage = 0;
        GameTest::SetUp();
    }
    static State Now() { return TutorialManager::Instance()->GetState(); }

    // Does what somebody does who can't read: he presses what the hand shows.
    void PressNext()
    {
        if (auto dialogue = UI_DialogueScript::Speaking())
            return dialogue->SkipDialogue();
        if (IsShown("UI_QuestPopup/Confirm"))
            return Tap("UI_QuestPopup/Confirm");
        if (!IsShown("UI_ClickHere"))
            return;
        Vector2 hand(Find("UI_ClickHere")->Position());
        EXPECT_TRUE(Screen::View().Contains(hand));
        Area picture = Find<Rect>("UI_ClickHere/Side/Hand/Picture")->ScreenArea();
        EXPECT_TRUE(Screen::View().Contains(picture.Middle())) << "it comes from where there is room";
        Tap(hand);
    }
    void PlayUntil(State state)
    {
        constexpr int Longest = 400;
        for (int turn = 0; Now() != state && turn < Longest; ++turn) {
            PressNext();
            Step(0.3);
        }
        ASSERT_EQ(Now(), state);
    }
    void Restart()
    {
        WaitForDisk();
        Kill();
        StartGame();
    }
};

TEST_F(TutorialTest, TheHandLeadsToTheEndAndEachQuestPaysOnce)
{
    for (int quest = 0; quest < 6; ++quest) {
        SCOPED_TRACE(quest);
        PlayUntil(State(2 * quest + 1));
        auto before = UserAccountManager::Instance()->GetGems();
        PlayUntil(State(2 * quest + 2));
        EXPECT_EQ(PlayerPreference::GetTutorialStarted(), quest + 1);
        bool paysGems = Global_GameSettings::Instance()->m_TutorialRewardType[size_t(quest)] != 0;
        EXPECT_EQ(UserAccountManager::Instance()->GetGems() - before, paysGems ? 20 : 0);
        Restart(); // before he has confirmed it: it is neither lost nor paid again
        EXPECT_EQ(UserAccountManager::Instance()->GetGems() - before, paysGems ? 20 : 0);
        EXPECT_EQ(Now(), quest == 5 ? State::PHASE1_TUTORIALNOTSTARTED : State(2 * quest + 3));
        Step(0.5);
    }
    EXPECT_FALSE(UI_DialogueScript::Speaking());
    EXPECT_EQ(OpenScreens(), "");
    EXPECT_FALSE(IsShown("UI_ClickHere"));
    EXPECT_TRUE(Find<Button>("Menu/Inventory")->IsInteractable());
}

TEST_F(TutorialTest, TheFirstQuestBeginsOnceAndCountsOnlyItsOwnTaps)
{
    for (int i = 0; i < 30; ++i)
        Tap(Screen::View().Middle()); // nobody has spoken yet
    GlobalEvents::SendPlayerDataLoaded(UserAccountManager::Instance()->m_UserData);
    EXPECT_EQ(UserAccountManager::Instance()->GetKoins(), ZimzimNumber(0));
    Step(5);
    UI_DialogueScript::Speaking()->SkipDialogue();
    Step(1);
    GlobalEvents::SendPlayerDataLoaded(UserAccountManager::Instance()->m_UserData);
    EXPECT_FALSE(UI_DialogueScript::Speaking());
    EXPECT_EQ(TextOf("UI_TutorialBubble/Bubble/Count"), "0/20");
    for (int i = 0; i < 25; ++i)
        Tap(Screen::View().Middle());
    EXPECT_FALSE(Find("UI_TutorialBubble"));
    EXPECT_EQ(UserAccountManager::Instance()->GetKoins(), ZimzimNumber(2000 + 25 * 10));
}

TEST_F(TutorialTest, AnHQFarBeyondItsGoalLeavesNobodyBehind)
{
    PlayUntil(State::PHASE1_QUEST1START);
    UserAccountManager::Instance()->SetHQLevel(60);
    GlobalEvents::SendHQLevelChangedEvent();
    EXPECT_EQ(Now(), State::PHASE1_QUEST1END);
    GlobalEvents::SendHQLevelChangedEvent();
    EXPECT_EQ(Now(), State::PHASE1_QUEST1END);
    UserAccountManager::Instance()->SetKoins({ "1", 12 });
    PlayUntil(State::PHASE1_QUEST3START);
}

TEST_F(TutorialTest, AQuestThatEndsBehindItsOwnPopupIsStillConfirmed)
{
    PlayUntil(State::PHASE1_QUEST1START);
    while (!IsShown("UI_QuestPopup/Confirm")) {
        PressNext();
        Step(0.3);
    }
    UserAccountManager::Instance()->SetHQLevel(10);
    GlobalEvents::SendHQLevelChangedEvent();
    Tap("UI_QuestPopup/Confirm");
    EXPECT_EQ(Now(), State::PHASE1_QUEST1END);
    Step(2.5);
    EXPECT_EQ(TextOf("UI_QuestPopup/Title"), "QUEST COMPLETE!");
}

TEST_F(TutorialTest, WhoHasStrayedIsLedBack)
{
    PlayUntil(State::PHASE1_QUEST2START);
    while (UI_DialogueScript::Speaking() || !OpenScreens().empty()) {
        PressNext();
        Step(0.3);
    }
    int level = UserAccountManager::Instance()->GetHQLevel();
    Tap(Screen::View().Middle());
    Step(0.3);
    Tap("HQBar/Bar/Up"); // the quests are about the menu
    EXPECT_EQ(UserAccountManager::Instance()->GetHQLevel(), level);
    for (int turn = 0; !IsShown("Menu/Panel/List/HQ") && turn < 20; ++turn) {
        PressNext();
        Step(0.3);
    }
    Find<ScrollView>("Menu/Panel/List/HQ")->SetVerticalPosition(0);
    Tap("TopBar/Bar/Menu/Settings");
    Step(0.3);
    Tap("UI_Settings/Foot/Privacy");
    ASSERT_EQ(OpenScreens(), "UI_Settings UI_Popup");
    PlayUntil(State::PHASE1_QUEST2END);
}

TEST_F(TutorialTest, AHouseThatDoesNotFitIsLedToAPlaceWhereItDoes)
{
    PlayUntil(State::PHASE1_QUEST4START);
    UserAccountManager::Instance()->SetKoins({ "1", 12 });
    GlobalEvents::SendKoinsChanged();
    for (int turn = 0; !IsShown("EditButtons/Bar") && turn < 50; ++turn) {
        PressNext();
        Step(0.3);
    }
    auto placement = BuildingPlacement::Instance();
    auto house = placement->GetSelectedInstanceBuilding();
    auto isLost = [&] { // whichever way it is turned
        for (int turn = 0; turn < 6; ++turn) {
            if (house->Get<Building_DataScript>()->IsBuildingProperlyPlaced())
                return false;
            GlobalEvents::SendRotateBuildingEvent();
        }
        return true;
    };
    for (const auto& tile : MapManager::Instance()->GetMapData()->m_MapTiles)
        if (!tile->GetIsNotBuildable() && !tile->IsHole() && !isLost())
            placement->MoveSelectedTo(tile->m_TileObject);
    EXPECT_TRUE(isLost());
    PlayUntil(State::PHASE1_QUEST4END);
}

TEST_F(TutorialTest, WhoBuildsTheRedBarracksIsLedToTheRedTroop)
{
    PlayUntil(State::PHASE1_QUEST4START);
    UserAccountManager::Instance()->SetKoins({ "1", 12 });
    GlobalEvents::SendKoinsChanged();
    auto red = [] {
        return PlayerUIManager::Instance()->m_UIBuildings->GetPurchaseButton("BUILD_SMOL_BARRACKS_ALL_01_1STAR_RED");
    };
    for (int turn = 0; (!red() || !red()->IsShown() || !OpenScreens().empty()) && turn < 50; ++turn) {
        PressNext();
        Step(0.3);
    }
    Tap(red()->Get<Rect>()->ScreenArea().Middle());
    PlayUntil(State::PHASE1_QUEST5END);
    EXPECT_EQ(UserAccountManager::Instance()->m_UserData.GetSpecificTroopOwnedCount("TROOP_SMOL_01_1STAR_RED"), 1);
    PlayUntil(State::PHASE1_TUTORIALEND);
    Step(2);
    EXPECT_TRUE(IsShown("Main/Menu/Arrow")); // he is back from watching it
}

}
