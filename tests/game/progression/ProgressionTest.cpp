#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/Quests.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/ActiveKoinsGenerator.h"
#include "game/economy/HQ_RuntimeData.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/progression/AchievementsDataManager.h"
#include "game/progression/ActiveQuests.h"
#include "game/progression/CalendarDataManager.h"
#include "game/progression/Measure.h"
#include "tests/GameTest.h"

namespace {

class ProgressionTest : public GameTest {
protected:
    AchievementsDataManager& Manager() { return *AchievementsDataManager::Instance(); }
    PlayerPreferenceInterface& Store() { return *PlayerPreferenceInterface::Instance(); }
    const DailyAchievementsData& Daily(const std::string& id) { return Manager().GetDailyAchievements().at(id); }
    const AchievementsData& Achievement(const std::string& id) { return Manager().GetAchievements().at(id); }
    void StartAt(const std::string& time, const char* zone = "UTC")
    {
        Quit();
        SetClock(time, zone);
        StartGame();
        Step(0.6); // until the gift opens
    }
};

TEST_F(ProgressionTest, ATapOnTheIslandAndALevelOfTheHQCount)
{
    Tap({ 540, 900 });
    EXPECT_EQ(Achievement("TAP_MANUAL").Saved().m_AchievementProgress, 1);
    EXPECT_EQ(Daily("DAILYQUEST_001").Saved().m_AchievementProgress, 1);
    EXPECT_GT(Achievement("REACH_KOINAMOUNT").Saved().m_KoinsEarned, 0);
    EXPECT_EQ(Achievement("REACH_KOINAMOUNT").Saved().m_KoinsEarned, UserAccountManager::Instance()->GetKoins());

    UserAccountManager::Instance()->SetKoins(1000);
    HQ_RuntimeData::Instance()->UpgradeHQ(false);
    EXPECT_EQ(Achievement("REACH_HQLEVEL").Saved().m_AchievementProgress, 2);
}

TEST_F(ProgressionTest, TapsCountForAchievementsAndTheDayAndSurviveARestart)
{
    int reached = 0, ready = 0;
    Callback<> countReached([&] { ++reached; }), countReady([&] { ++ready; });
    GlobalEvents::OnAchievementCompleted.Add(countReached);
    GlobalEvents::OnDailyAchievementCompleted.Add(countReady);
    int stage = Achievement("TAP_MANUAL").CurrentStage().m_AchievementTargetValue;
    int day = Daily("DAILYQUEST_001").m_AchievementTargetValue;
    int taps = std::max(stage, day) + 100;
    for (int i = 0; i < taps; ++i) {
        GlobalEvents::SendAchievementProgressEvent("TAP_MANUAL", 1);
        GlobalEvents::SendDailyAchievementProgressEvent("DAILYQUEST_001");
    }
    GlobalEvents::SendAchievementProgressEvent("REACH_HQLEVEL", 9);
    GlobalEvents::SendAchievementProgressEvent("REACH_HQLEVEL", 7); // after a prestige
    GlobalEvents::SendAchievementProgressKoinsEarnedEvent("REACH_KOINAMOUNT", ZimzimNumber(1500));
    GlobalEvents::SendAchievementProgressKoinsEarnedEvent("REACH_KOINAMOUNT", ZimzimNumber(500));
    GlobalEvents::OnAchievementCompleted.Remove(countReached);
    GlobalEvents::OnDailyAchievementCompleted.Remove(countReady);
    EXPECT_EQ(reached, taps - stage + 1); // with each tap, until it is collected
    EXPECT_EQ(ready, taps - day + 1);

    Quit();
    StartGame();
    EXPECT_EQ(Achievement("TAP_MANUAL").Saved().m_AchievementProgress, taps);
    EXPECT_EQ(Achievement("REACH_HQLEVEL").Saved().m_AchievementProgress, 9);
    EXPECT_EQ(Achievement("REACH_KOINAMOUNT").Saved().m_KoinsEarned, ZimzimNumber(2000));
    EXPECT_EQ(Daily("DAILYQUEST_001").Saved().m_AchievementProgress, day); // never more
}

TEST_F(ProgressionTest, AnotherPlayerBeginsWithoutTheProgressOfTheLastOne)
{
    GlobalEvents::SendAchievementProgressEvent("TAP_MANUAL", 30);
    GlobalEvents::SendDailyAchievementProgressEvent("DAILYQUEST_004");
    Store().SetLastEnv(eHost::SANDBOX); // the account belongs to another environment: the game begins anew
    Quit();
    StartGame();
    EXPECT_EQ(Achievement("TAP_MANUAL").Saved().m_AchievementProgress, 0);
    EXPECT_EQ(Daily("DAILYQUEST_004").Saved().m_AchievementProgress, 0);
    EXPECT_EQ(UserAccountManager::Instance()->m_UserData.m_AllAchievementsData["TAP_MANUAL"].m_AchievementProgress, 0);
}

TEST_F(ProgressionTest, ADayEndsAtLocalMidnightHoweverLongItIs)
{
    struct Day {
        const char *date, *zone;
        int hours;
    } days[] = {
        { "03/29/2020", "Europe/Berlin", 23 },
        { "05/21/2020", "Europe/Berlin", 24 },
        { "10/25/2020", "Europe/Berlin", 25 },
        { "04/25/2024", "Africa/Cairo", 24 }, // the next one begins at 1:00
        { "04/26/2024", "Africa/Cairo", 23 },
    };
    for (auto [date, zone, hours] : days) {
        StartAt(std::string(date) + " 00:00:00", zone);
        EXPECT_NEAR(Manager().m_SecondsToResetDailyAchievements, hours * 3600, 20) << date;
        GlobalEvents::SendDailyAchievementProgressEvent("DAILYQUEST_004");
        StartAt(std::string(date) + " 23:59:55", zone);
        EXPECT_EQ(Daily("DAILYQUEST_004").Saved().m_AchievementProgress, 1) << date;
        EXPECT_LE(Manager().m_SecondsToResetDailyAchievements, 5) << date;
        EXPECT_GE(Daily("DAILYQUEST_005").Saved().m_AchievementProgress, 1) << date;
        Step(8);
        EXPECT_EQ(Daily("DAILYQUEST_004").Saved().m_AchievementProgress, 0) << date;
        EXPECT_LE(Daily("DAILYQUEST_005").Saved().m_AchievementProgress, 5) << date; // and goes on counting
        EXPECT_GT(Manager().m_SecondsToResetDailyAchievements, 22 * 3600) << date;
        int played = Daily("DAILYQUEST_005").Saved().m_AchievementProgress;
        Step(3);
        EXPECT_GT(Daily("DAILYQUEST_005").Saved().m_AchievementProgress, played) << date;
    }

    GlobalEvents::SendDailyAchievementProgressEvent("DAILYQUEST_004");
    SetClock("04/27/2024 23:59:50", "Africa/Cairo");
    Leave();
    Return(30);
    Step(1.1);
    EXPECT_EQ(Daily("DAILYQUEST_004").Saved().m_AchievementProgress, 0) << "midnight while the game was left";
}

TEST_F(ProgressionTest, AClockThatWasSetBackMakesNoNewDay)
{
    GlobalEvents::SendDailyAchievementProgressEvent("DAILYQUEST_004");
    StartAt("05/20/2019 23:59:58");
    EXPECT_EQ(Daily("DAILYQUEST_004").Saved().m_AchievementProgress, 1);
    Step(3);
    EXPECT_EQ(Daily("DAILYQUEST_004").Saved().m_AchievementProgress, 1) << "a day that has been";
    StartAt("05/22/2019 12:00:00");
    EXPECT_EQ(Daily("DAILYQUEST_004").Saved().m_AchievementProgress, 0);
}

TEST_F(ProgressionTest, TheChainMovesOneStepADayAndAReadyRewardWaits)
{
    auto state = [&] {
        return fmt::format("{} of {} {}", Store().GetQuestChainProgress(), Store().GetQuestChainRequiredNumber(),
            int(Store().GetQuestChainStatus()));
    };
    GlobalEvents::SendQuestCollected();
    GlobalEvents::SendQuestCollected(); // one step a day
    EXPECT_EQ(state(), "1 of 1 2");
    StartAt("05/22/2019 12:00:00");
    EXPECT_EQ(state(), "1 of 1 2");
    EXPECT_TRUE(Manager().CollectQuestReward());
    EXPECT_FALSE(Manager().CollectQuestReward()); // a second popup was open
    EXPECT_EQ(state(), "1 of 1 3");
    StartAt("05/23/2019 12:00:00");
    EXPECT_EQ(state(), "0 of 2 0");
    GlobalEvents::SendQuestCollected();
    EXPECT_EQ(state(), "1 of 2 1");
    StartAt("05/24/2019 12:00:00");
    StartAt("05/25/2019 12:00:00"); // a day without a quest changes nothing
    EXPECT_EQ(state(), "1 of 2 0");
    GlobalEvents::SendQuestCollected();
    EXPECT_EQ(state(), "2 of 2 2");

    Manager().CollectQuestReward();
    StartAt("05/26/2019 12:00:00");
    GlobalEvents::SendQuestCollected();
    EXPECT_EQ(state(), "1 of 3 1");
    SetClock("05/27/2019 00:00:01");
    GlobalEvents::SendQuestCollected(); // before the next frame
    EXPECT_EQ(state(), "2 of 3 1");
}

TEST_F(ProgressionTest, QuestsAreThreeDifferentOnesAndAFreedSlotGetsTheLeastPlayed)
{
    auto& player = UserAccountManager::Instance()->m_UserData;
    auto& active = player.m_CurrentActiveQuests;
    ASSERT_EQ(active.size(), 3u);
    EXPECT_EQ(std::set<std::string>(active.begin(), active.end()).size(), 3u);

    for (const auto& least : Manager().GetQuests()) { // wherever it stands in the table
        for (const auto& quest : Manager().GetQuests())
            player.GetQuestSaveData(quest.m_QuestID).m_QuestTimesCompleted = &quest == &least ? 1 : 2;
        const std::string& kept = Manager().GetQuests()[&least == &Manager().GetQuests().front()].m_QuestID;
        active = { kept, "", "QUEST_FROM_A_LATER_VERSION" };
        ActiveQuests::Instance()->PopulateQuests();
        ASSERT_EQ(active.size(), 3u);
        EXPECT_EQ(active[0], kept);
        EXPECT_EQ(active[1], least.m_QuestID);
        EXPECT_FALSE(ActiveQuests::Instance()->HasQuestChanged(0));
        EXPECT_TRUE(ActiveQuests::Instance()->HasQuestChanged(2));
    }
}

TEST_F(ProgressionTest, QuestsAskForMoreEachTime)
{
    struct Case {
        std::string_view condition;
        const char *current, *first, *growth;
        int timesCompleted;
        float ratio;
        const char* shown;
    } cases[] = {
        { "HQ_LEVEL", "15", "10", "5", 2, 0.75f, "15 of 20" },
        { "HQ_LEVEL", "25", "10", "5", 2, 1.25f, "25 of 20" },
        { "HQ_LEVEL", "15", "0", "0", 2, 0, "15 of 0" }, // a faulty table is no gift
        { "AKG_RATE", "50.000", "1.000", "10", 2, 0.5f, "50.000K of 100.000K" },
        { "AKG_RATE", "999", "1.000", "10", 0, 0, "999 of 1.000K" },
        { "AKG_RATE", "2.000", "1", "10", 0, 1, "2.000K of 1" },
        // Ten groups of digits are kept, what lies below them is an exponent.
        { "AKG_RATE", "2.000.000.000.000.000.000.000.000.000.000.000", "1", "1000", 12, 0, "2.000ag of 1.000ah" },
        { "AKG_RATE", "2.000.000.000.000.000.000.000.000.000.000.000", "4", "1000", 11, 0.5f, "2.000ag of 4.000ag" },
    };
    for (const Case& each : cases) {
        if (each.condition == "HQ_LEVEL") {
            UserAccountManager::Instance()->SetHQLevel(std::stoi(each.current));
        } else {
            Find<ActiveKoinsGenerator>("Places/HQ")->m_ActiveKoinsRate = ZimzimNumber(each.current, 0);
            KoinsGenerationManager::Instance()->CacheActiveKoinRate();
        }
        QuestData quest { .m_CompleteCondition = Measure::Find(each.condition),
            .m_SecondaryCompleteString = each.first,
            .m_RepeatableString = each.growth };
        auto progress = QuestUtility::GetQuestProgressData(quest, { "QUEST_01", each.timesCompleted });
        EXPECT_NEAR(progress.progressRatio, each.ratio, 1e-5) << each.shown;
        EXPECT_EQ(progress.nomString + " of " + progress.denomString, each.shown);
    }
}

TEST_F(ProgressionTest, AQuestWithAnUnknownConditionAsksForTheHQAndTheLogNamesIt)
{
    auto quests = ProgressionTables::ReadQuests("QUEST_01,START,QUEST_LEVELFAC,COMBINED_FAC_LEVEL,40,10,GEMS,2");
    EXPECT_EQ(quests.at(0).m_CompleteCondition, Measure::Find("HQ_LEVEL"));
    EXPECT_THAT(m_Log.TakeErrors(), testing::ElementsAre(testing::HasSubstr("COMBINED_FAC_LEVEL")));
}

TEST_F(ProgressionTest, ATaskWhoseCountIsNoNumberIsNotDoneAtOnceAndTheLogNamesIt)
{
    auto tasks = ProgressionTables::ReadStoryQuests(
        "Task\tfalse\tICON\tNAME\tDESC\t0\t1\t-\t2\t-\t3\tPRESTIGEDTIMES\tonce\tANY\tANY\tGEMS\t15\t-");
    EXPECT_FALSE(tasks.at(0).IsQuestComplete());
    EXPECT_THAT(m_Log.TakeErrors(), testing::ElementsAre("Task: \"once\" is no number"));
}

TEST_F(ProgressionTest, ADamagedLevelIsTheLastStageAndAClearedOneIsNeverReady)
{
    Store().SetAchievementCategoryLevel("TAP_MANUAL", 99);
    Store().SetAchievementProgress("TAP_MANUAL", 100000000);
    UserAccountManager::Instance()->m_UserData.UpdateFromLocal();
    EXPECT_EQ(Achievement("TAP_MANUAL").Saved().m_AchievementCategoryLevel,
        int(Achievement("TAP_MANUAL").m_Stages.size()) - 1);
    EXPECT_TRUE(Manager().ShouldActivateAllTimeNotification());

    Store().SetAchievementAllStagesCleared("TAP_MANUAL", 1);
    UserAccountManager::Instance()->m_UserData.UpdateFromLocal();
    EXPECT_FALSE(Manager().ShouldActivateAllTimeNotification());
    bool said = false;
    Callback<> ready([&] { said = true; });
    GlobalEvents::OnAchievementCompleted.Add(ready);
    GlobalEvents::SendAchievementProgressEvent("TAP_MANUAL", 1);
    GlobalEvents::OnAchievementCompleted.Remove(ready);
    EXPECT_FALSE(said);
}

TEST_F(ProgressionTest, ACalendarPaysOnceALocalDayAndBeginsAnewWithASeason)
{
    m_HasTodaysGift = false;
    auto daily = [&] { return OpenScreens() == "UI_CalendarRewards"; }; // by itself
    auto seasonal = [] { return CalendarDataManager::Instance()->IsSeasonalCalendarRewardAvailable(); };
    EXPECT_FALSE(seasonal()); // outside a season
    StartAt("05/21/2019 23:59:59", "Asia/Tokyo");
    EXPECT_FALSE(daily());
    StartAt("05/22/2019 00:00:00", "Asia/Tokyo");
    EXPECT_TRUE(daily());
    Store().SetLastCollectedCalendarDate("01/01/2030"); // by a clock that was wrong
    StartAt("05/22/2019 12:00:00", "Asia/Tokyo");
    EXPECT_FALSE(daily());
    StartAt("05/23/2019 00:00:00", "Asia/Tokyo");
    EXPECT_TRUE(daily());

    Global_GameSettings::Instance()->SetCurrentSeason(int(CurrentSeason::CHRISTMAS));
    Store().SetLastSeasonalCalendarDay(5);
    Store().SetLastCollectedSeasonalCalendarDate("05/23/2019");
    EXPECT_FALSE(seasonal());
    Global_GameSettings::Instance()->SetCurrentSeason(int(CurrentSeason::CHINESENEWYEAR));
    EXPECT_TRUE(seasonal());
    EXPECT_EQ(Store().GetSeasonalCalendarId(), 2002);
    EXPECT_EQ(Store().GetLastSeasonalCalendarDay(), 0);
    Store().SetLastSeasonalCalendarDay(7);
    Store().SetLastCollectedSeasonalCalendarDate("05/23/2018");
    EXPECT_TRUE(seasonal());
    EXPECT_EQ(Store().GetLastSeasonalCalendarDay(), 0) << "a year ago it was another one";
}

}
