#pragma once
#include "game/core/Singleton.h"
#include "game/progression/ProgressionTables.h"
#include "game/progression/QuestChain.h"

struct QuestSaveData;

// Counts what the player does towards achievements, the day's tasks and quests, says when something is ready to
// collect, and begins each new day at local midnight.
class AchievementsDataManager : public Singleton<AchievementsDataManager> {
public:
    // Reads the tables. How far the player is stands in his record.
    void StartLoadingData();
    void LoadAchievementsData();
    void LoadDailyAchievementsData();
    void LoadQuestData();

    const ProgressionTables::Achievements& GetAchievements() const { return m_AchievementsDict; }
    const ProgressionTables::Dailies& GetDailyAchievements() const { return m_DailyAchievementsDict; }
    const std::vector<QuestData>& GetQuests() const { return m_Quests; }
    const QuestData* FindQuest(std::string_view questId) const;

    // Whether anything of each kind is ready to collect.
    bool ShouldActivateAllTimeNotification() const;
    bool ShouldActivateDailyNotification() const;
    bool ShouldActivateQuestNotification() const;
    void UpdateAchievementNotificationIcons();

    // ---- Collecting. Each pays what is ready, once, and moves on; false where nothing is.
    bool CollectAchievement(const std::string& category);
    bool CollectDailyAchievement(const std::string& id);
    bool CollectQuest(const std::string& questId);
    bool CollectQuestReward() { return m_QuestChain.CollectReward(); } // of the chain; the caller pays it

    std::string GetTimeLeftToday() const; // for the player
    int m_SecondsToResetDailyAchievements = 86400; // until midnight

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnStart() override { StartLoadingData(); }

    void HandleAchievementProgress(const std::string& achievementCategoryID, int progressIncrement);
    void HandleAchievementKoinsEarnedProgress(
        const std::string& achievementCategoryID, const ZimzimNumber& koinsEarned);
    void HandleDailyAchievementProgress(const std::string& achievementID);
    void HandlePlayerUIManagerLoaded();
    void HandlePlayerDataLoaded();
    void HandleQuestProgress();
    void HandleQuestCollected();

    Routine CountSecondsPlayed();
    void CheckForNewDay();
    void NoteToday();
    void StartNewDay();

    Ref<TextAsset> m_AchievementsUnlockData, m_DailyAchievementsUnlockData, m_QuestUnlockData;
    ProgressionTables::Achievements m_AchievementsDict;
    ProgressionTables::Dailies m_DailyAchievementsDict;
    std::vector<QuestData> m_Quests;
    QuestChain m_QuestChain;
    bool m_PlayerUIManagerLoaded = false;
    RunningRoutine m_PlayTimer;
};
