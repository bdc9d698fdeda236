#include "engine/ui/Input.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/progression/StoryEventsManager.h"
#include "game/progression/UI_DialogueScript.h"
#include "tests/GameTest.h"

namespace {

class StoriesTest : public GameTest {
protected:
    static constexpr const char* FirstRow = "QuestContent/List/Window/Content/UI_Achievements_Item";

    UserAccountManager& Player() { return *UserAccountManager::Instance(); }
    void Listen() // to all that is said
    {
        Step(0.3);
        while (auto dialogue = UI_DialogueScript::Speaking()) {
            dialogue->SkipDialogue();
            Step(0.3);
        }
    }
    void PressQuestButton()
    {
        Step(0.3);
        Tap("HotButtons/UI_QuestButton");
        Listen();
    }
    std::string Task() const { return TextOf(std::string(FirstRow) + "/Stage/Title"); }
    std::string Count() const { return TextOf(std::string(FirstRow) + "/Stage/Progress/Label"); }
    void Collect()
    {
        Tap(std::string(FirstRow) + "/Collect");
        Listen();
    }
};

TEST_F(StoriesTest, AStoryGoesFromItsTriggerToItsEndAlsoOverARestart)
{
    EXPECT_FALSE(IsShown("UI_ClickHere"));
    GlobalEvents::SendAchievementProgressEvent("PIRATE_SHOTDOWN", 1);
    Frame();
    GlobalEvents::SendAchievementProgressEvent("PIRATE_EVENTCLEAR", 1);
    Step(0.1);
    EXPECT_TRUE(IsShown("UI_ClickHere"));
    Tap("Rates/PerTap");
    EXPECT_FALSE(IsShown("UI_ClickHere")) << "it would hide what the rates' bubble says";
    PressQuestButton();
    EXPECT_EQ(OpenScreens(), "");
    EXPECT_TRUE(IsShown("UI_QuestButton/Badge"));
    PressQuestButton();
    EXPECT_EQ(Task(), "Bones and Biscuits:\nOwn defence towers");
    EXPECT_EQ(Count(), "0/2");
    PressBackKey();
    EXPECT_FALSE(IsShown("UI_ClickHere"));

    for (int i = 0; i < 2; ++i) {
        auto tower = std::make_shared<BuildingCreatedData>();
        tower->m_TechName = "BUILD_ALL_DEFTOWER_ALL_01_1STAR";
        Player().AddPlacedBuilding(tower);
    }
    int gems = Player().GetGems();
    PressQuestButton();
    EXPECT_EQ(Count(), "2/2");
    Collect();
    Collect(); // it shows the next task by now
    EXPECT_EQ(Count(), "1/5");
    EXPECT_EQ(Player().GetGems(), gems + 15);

    Quit();
    StartGame();
    EXPECT_FALSE(StoryEventsManager::Instance()->CollectQuest("Story0Quest1"));
    GlobalEvents::SendAchievementProgressEvent("PIRATE_EVENTCLEAR", 4);
    Step(0.1);
    PressQuestButton();
    EXPECT_EQ(Count(), "5/5");
    Collect();
    EXPECT_EQ(Player().GetGems(), gems + 35);
    EXPECT_TRUE(IsShown("QuestContent/Empty"));
    EXPECT_FALSE(StoryEventsManager::Instance()->CanTriggerQuest(0));
}

TEST_F(StoriesTest, WhoHasSavedForARainyDayEarnsEightHoursWhileAway)
{
    auto hours
        = [] { return KoinsGenerationManager::Instance()->GetCurrentOfflineKoinGenerationMaxDuration() / 3.6e6; };
    Player().m_UserData.m_CurrentActiveStoryQuests = { 0, 3 };
    EXPECT_EQ(hours(), 2);
    Player().SetHQLevel(350);
    EXPECT_TRUE(StoryEventsManager::Instance()->CollectQuest("Story1Quest3"));
    EXPECT_EQ(hours(), 8);
    EXPECT_FALSE(StoryEventsManager::Instance()->IsAnyTaskComplete()); // nothing is left to do
    EXPECT_FALSE(StoryEventsManager::Instance()->CollectQuest("Story1Quest4"));
}

TEST_F(StoriesTest, TheTownIsNamedAsItIsTyped)
{
    auto write = [this](std::string_view text) {
        Tap("UI_Register/Field");
        Input::Type(std::string(1, Input::MarkAll).append(text));
        Step(0.1);
    };
    Player().m_UserData.m_CurrentActiveStoryQuests = { 0, 0, 0, 0, 0, 0, 1 };
    Player().SetHQLevel(150);
    PressQuestButton();
    Quit(); // it is asked for again
    StartGame();
    Step(1.2);
    ASSERT_EQ(OpenScreens(), "UI_Register");
    PressBackKey(); // a town needs a name
    EXPECT_EQ(OpenScreens(), "UI_Register");
    write(" \u3000");
    EXPECT_EQ(TextOf("UI_Register/Fault"), "Name can't be made up of spaces!");
    Tap("UI_Register/Confirm");
    EXPECT_EQ(OpenScreens(), "UI_Register");
    write("<b>Ann</b> & so on");
    Tap("UI_Register/Confirm");
    EXPECT_EQ(OpenScreens(), "");
    EXPECT_EQ(TextOf("TopBar/Bar/Name/Label"), "<b>Ann</b> & so");
    EXPECT_EQ(Find<Text>("TopBar/Bar/Name/Label")->LetterCount(), 15);
    EXPECT_TRUE(StoryEventsManager::Instance()->CollectQuest("Story7Quest1"));

    Listen();
    Quit();
    StartGame();
    Tap("TopBar/Bar/Menu/Settings");
    Tap("UI_Settings/Names/Name");
    Tap("UI_Register/Field");
    Input::Type(std::string { Input::End, Input::Backspace });
    Step(0.1);
    EXPECT_EQ(TextOf("UI_Register/Fault"), "");
    Input::Type("o");
    Step(0.1);
    EXPECT_EQ(TextOf("UI_Register/Fault"), "Name entered is the same as previous name!");
    PressBackKey();
    EXPECT_EQ(OpenScreens(), "UI_Settings");

    PressBackKey();
    UI_DialogueScript::Open("TestDialogue", NAMING_DIALOGUE)->SkipDialogue(); // a story asks who has named it before
    Step(0.1);
    EXPECT_EQ(TextOf("UI_Register/Field"), "<b>Ann</b> & so");
}

}
