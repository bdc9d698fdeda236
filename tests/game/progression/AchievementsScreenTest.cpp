#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/Quests.h"
#include "game/core/Global_GameSettings.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/progression/AchievementsDataManager.h"
#include "game/progression/UI_AchievementsNew.h"
#include "game/progression/UI_DialogueScript.h"
#include "game/ui/UI_Button.h"
#include "game/ui/UI_Transition_Interface.h"
#include "tests/GameTest.h"

namespace {

class AchievementsScreenTest : public GameTest {
protected:
    UserAccountManager& Player() { return *UserAccountManager::Instance(); }
    void Open(AchievementTabEnum tab)
    {
        UI_Transition_Interface::Instance()->LoadAchievement(int(tab));
        Step(0.4);
        if (auto inspekta = UI_DialogueScript::Speaking()) // he introduces himself
            inspekta->SkipDialogue();
        Frame();
    }
    static AchievementsDataManager& Manager() { return *AchievementsDataManager::Instance(); }
    // What the row of a day's task shows.
    static std::string Count(const char* daily, int progress)
    {
        return fmt::format("{}/{}", progress, Manager().GetDailyAchievements().at(daily).m_AchievementTargetValue);
    }
    static std::string Full(const char* daily)
    {
        return Count(daily, Manager().GetDailyAchievements().at(daily).m_AchievementTargetValue);
    }
    static void Finish(const char* daily)
    {
        for (int i = Manager().GetDailyAchievements().at(daily).m_AchievementTargetValue; i > 0; --i)
            GlobalEvents::SendDailyAchievementProgressEvent(daily);
    }
    // The first row that shows this text; none where there is none.
    Ref<SceneObject> Row(std::string_view text) const
    {
        for (const char* list : { "UI_AchievementsNew/List", "QuestContent/List" })
            for (auto& row : Find(std::string(list) + "/Window/Content")->Children())
                for (auto& shown : row->GetAllInChildren<Text>())
                    if (shown->GetText() == text)
                        return row.get();
        return nullptr;
    }
    void Collect(std::string_view text)
    {
        auto row = Row(text);
        ASSERT_TRUE(row) << text;
        GameTest::Tap(Rect::Of(*row->Find("Collect"))->ScreenArea().Middle());
    }
};

TEST_F(AchievementsScreenTest, EachStageThatIsReachedPaysOnceAlsoAfterTheNextTapAndARestart)
{
    const auto stages = Manager().GetAchievements().at("TAP_MANUAL").m_Stages;
    int taps = stages[1].m_AchievementTargetValue + 1; // two are reached
    auto row = [&](size_t stage) { return fmt::format("{}/{}", taps, stages[stage].m_AchievementTargetValue); };
    GlobalEvents::SendAchievementProgressEvent("TAP_MANUAL", taps);
    Finish("DAILYQUEST_002");
    int gems = Player().GetGems();
    Open(AchievementTabEnum::ALL_TIME);
    Collect(row(0));
    Collect(row(1));
    EXPECT_TRUE(Row(row(2)));
    Collect(row(2)); // not yet
    EXPECT_EQ(Player().GetGems(), gems += stages[0].m_AchievementReward + stages[1].m_AchievementReward);
    Open(AchievementTabEnum::DAILY);
    Collect(Full("DAILYQUEST_002"));
    EXPECT_EQ(Player().GetGems(), gems += Manager().GetDailyAchievements().at("DAILYQUEST_002").m_AchievementReward);
    EXPECT_EQ(OpenScreens(), "UI_AchievementsNew");

    GlobalEvents::SendAchievementProgressEvent("TAP_MANUAL", 1);
    ++taps;
    GlobalEvents::SendDailyAchievementProgressEvent("DAILYQUEST_002");
    Step(0.1);
    Quit();
    StartGame();
    Open(AchievementTabEnum::ALL_TIME);
    EXPECT_TRUE(Row(row(2)));
    Open(AchievementTabEnum::DAILY);
    EXPECT_TRUE(Row(Full("DAILYQUEST_002"))->Find("Cleared")->IsShown());
    EXPECT_TRUE(Row(Count("DAILYQUEST_006", 1))); // the task that counts the others
    EXPECT_EQ(Player().GetGems(), gems);
}

TEST_F(AchievementsScreenTest, RowsLeftOpenOverMidnightShowTheNewDayAndNeitherPayNorClearIt)
{
    Quit();
    SetClock("05/21/2019 23:59:50");
    StartGame();
    Finish("DAILYQUEST_002");
    GlobalEvents::SendDailyAchievementProgressEvent("DAILYQUEST_003");
    int gems = Player().GetGems();
    EXPECT_TRUE(IsShown("Menu/Achievements/Badge"));
    Open(AchievementTabEnum::DAILY);
    EXPECT_TRUE(Row(Count("DAILYQUEST_003", 1)));
    SetClock("05/22/2019 00:00:01");
    Collect(Full("DAILYQUEST_002"));
    EXPECT_EQ(Player().GetGems(), gems);
    EXPECT_TRUE(Row(Count("DAILYQUEST_002", 0)));
    EXPECT_FALSE(Row(Count("DAILYQUEST_003", 1))); // nor do the others stay as they were
    EXPECT_FALSE(IsShown("Menu/Achievements/Badge"));
    EXPECT_EQ(Find<Text>("Timer/Label")->GetColour(), Colour::Bytes(200, 10, 10)); // a new day has begun meanwhile
    Finish("DAILYQUEST_002");
    EXPECT_TRUE(Manager().CollectDailyAchievement("DAILYQUEST_002"));
}

TEST_F(AchievementsScreenTest, ACollectedQuestMakesRoomForANewOneAtTheEnd)
{
    auto& active = Player().m_UserData.m_CurrentActiveQuests;
    active = { "QUEST_05", "QUEST_02", "QUEST_04" };
    auto target = [](const char* quest) { return Manager().FindQuest(quest)->m_SecondaryCompleteString; };
    Player().SetTotalBuildingBought(std::stoi(target("QUEST_02")));
    Open(AchievementTabEnum::QUEST);
    Collect(target("QUEST_02") + "/" + target("QUEST_02"));
    ASSERT_EQ(active.size(), 3u);
    EXPECT_EQ(active[0] + active[1], "QUEST_05QUEST_04");
    EXPECT_NE(active[2], "QUEST_02");
    EXPECT_EQ(Row("0/" + target("QUEST_04")),
        Find("QuestContent/List/Window/Content")->Child(1)); // what was pressed shows the next one
}

TEST_F(AchievementsScreenTest, TheInspektasRewardIsPaidOnceHoweverOftenItIsConfirmed)
{
    GlobalEvents::SendQuestCollected();
    int gems = Player().GetGems();
    Open(AchievementTabEnum::QUEST);
    Tap("QuestContent/Card/Line/Collect");
    Step(0.4);
    Tap("UI_QuestChainPopup/Confirm"); // nothing is chosen yet
    EXPECT_EQ(OpenScreens(), "UI_AchievementsNew UI_QuestChainPopup");
    Tap("UI_QuestChainPopup/Rewards/A");
    auto confirm = Find<UI_Button>("UI_QuestChainPopup/Confirm");
    confirm->Clicked();
    confirm->Clicked();
    Step(0.1);
    EXPECT_EQ(Player().GetGems(), gems + Global_GameSettings::Instance()->m_QuestChainRewardGems);
    EXPECT_TRUE(IsShown("QuestContent/Card/Line/Done"));
}

TEST_F(AchievementsScreenTest, ABuildingThatWasWonLiesInTheBagAndTheScreenMakesRoomForIt)
{
    Player().m_UserData.m_AllAchievementsData.at("COLLECT_TREEBUILDING").m_AchievementCategoryLevel = 4;
    GlobalEvents::SendAchievementProgressEvent("COLLECT_TREEBUILDING", 100);
    Open(AchievementTabEnum::ALL_TIME);
    Collect("100/100");
    EXPECT_EQ(OpenScreens(), "");
    EXPECT_EQ(Player().m_UserData.GetSpecificBuildingOwnedCount("ZIM_BUILD_SMOL_PANCAKE_01_GREEN"), 1);
    EXPECT_FALSE(Manager().CollectAchievement("COLLECT_TREEBUILDING")); // it was the last
}

}
