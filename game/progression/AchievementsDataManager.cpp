#include "game/progression/AchievementsDataManager.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/Loading.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/GlobalEvents/Quests.h"
#include "game/core/TimeUtility.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/Rewards.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/progression/ActiveQuests.h"
#include "game/progression/StoryEventsManager.h"

COMPONENT(AchievementsDataManager);

namespace {
const std::string s_SecondsPlayed = "DAILYQUEST_005", s_DailiesCollected = "DAILYQUEST_006";

// These report what they have reached; all others report steps.
bool IsLevel(std::string_view category)
{
    return category == "REACH_HQLEVEL" || category.starts_with("FACILITY_");
}
}

Fields AchievementsDataManager::Bound()
{
    return { FIELD(m_AchievementsUnlockData), FIELD(m_DailyAchievementsUnlockData), FIELD(m_QuestUnlockData) };
}

// ---- Start

void AchievementsDataManager::OnEnable()
{
    Singleton::OnEnable();
    using This = AchievementsDataManager;
    Listen<&This::HandleAchievementProgress>(GlobalEvents::OnAchievementProgress);
    Listen<&This::HandleAchievementKoinsEarnedProgress>(GlobalEvents::OnAchievementProgressKoinsEarned);
    Listen<&This::HandleDailyAchievementProgress>(GlobalEvents::OnDailyAchievementProgress);
    Listen<&This::HandlePlayerUIManagerLoaded>(GlobalEvents::OnPlayerUIManagerLoaded);
    Listen<&This::HandlePlayerDataLoaded>(GlobalEvents::OnPlayerDataLoaded);
    Listen<&This::HandleQuestProgress>(GlobalEvents::OnQuestProgress);
    Listen<&This::HandleQuestCollected>(GlobalEvents::OnQuestCollected);
}

void AchievementsDataManager::StartLoadingData()
{
    LoadAchievementsData();
    LoadDailyAchievementsData();
    LoadQuestData();
    GlobalEvents::SendAchievementsDataLoaded();
}

void AchievementsDataManager::LoadAchievementsData()
{
    m_AchievementsDict = ProgressionTables::ReadAchievements(m_AchievementsUnlockData->m_Text);
}

void AchievementsDataManager::LoadDailyAchievementsData()
{
    m_DailyAchievementsDict = ProgressionTables::ReadDailies(m_DailyAchievementsUnlockData->m_Text);
}

void AchievementsDataManager::LoadQuestData()
{
    m_Quests = ProgressionTables::ReadQuests(m_QuestUnlockData->m_Text);
    m_QuestChain.StoreRequiredNumber();
}

const QuestData* AchievementsDataManager::FindQuest(std::string_view questId) const
{
    auto found = std::ranges::find(m_Quests, questId, &QuestData::m_QuestID);
    return found == m_Quests.end() ? nullptr : &*found;
}

// ---- Progress, in the player's record

void AchievementsDataManager::HandleAchievementProgress(const std::string& achievementCategoryID, int progressIncrement)
{
    auto account = UserAccountManager::Instance();
    auto found = account->m_UserData.m_AllAchievementsData.find(achievementCategoryID);
    if (found == account->m_UserData.m_AllAchievementsData.end() || achievementCategoryID == AchievementsData::Koins)
        return;
    int& progress = found->second.m_AchievementProgress;
    progress = IsLevel(achievementCategoryID)
        ? std::max(progress, progressIncrement) // after a prestige they begin anew
        : progress + progressIncrement;
    account->SaveAchievement(false);
    if (m_AchievementsDict.at(achievementCategoryID).GetCompletionPercentage() >= 1)
        GlobalEvents::SendAchievementCompleted();
}

void AchievementsDataManager::HandleAchievementKoinsEarnedProgress(
    const std::string& achievementCategoryID, const ZimzimNumber& koinsEarned)
{
    auto account = UserAccountManager::Instance();
    auto found = account->m_UserData.m_AllAchievementsData.find(achievementCategoryID);
    if (found == account->m_UserData.m_AllAchievementsData.end())
        return;
    found->second.m_KoinsEarned += koinsEarned;
    account->TriggerLocalSaveNow(SaveFileType::ACHIEVEMENTS); // its copy can wait for some other progress
}

void AchievementsDataManager::HandleDailyAchievementProgress(const std::string& achievementID)
{
    auto account = UserAccountManager::Instance();
    auto found = account->m_UserData.m_AllDailyAchievementsData.find(achievementID);
    if (found == account->m_UserData.m_AllDailyAchievementsData.end())
        return;
    const auto& daily = m_DailyAchievementsDict.at(achievementID);
    int& progress = found->second.m_AchievementProgress;
    progress = std::min(progress + 1, daily.m_AchievementTargetValue);
    account->SaveDailyAchievement(false);
    if (daily.IsReady())
        GlobalEvents::SendDailyAchievementCompleted();
    if (achievementID == s_DailiesCollected)
        GlobalEvents::SendDailyAchievementCollected();
}

void AchievementsDataManager::HandleQuestProgress()
{
    if (PlayerPreference::IsTutorialOver() && ShouldActivateQuestNotification())
        GlobalEvents::SendQuestComplete();
}

// ---- What is ready to collect

bool AchievementsDataManager::ShouldActivateAllTimeNotification() const
{
    return std::ranges::any_of(
        m_AchievementsDict, [](auto& entry) { return entry.second.GetCompletionPercentage() >= 1; });
}

bool AchievementsDataManager::ShouldActivateDailyNotification() const
{
    return std::ranges::any_of(m_DailyAchievementsDict, [](auto& entry) { return entry.second.IsReady(); });
}

bool AchievementsDataManager::ShouldActivateQuestNotification() const
{
    auto& user = UserAccountManager::Instance()->m_UserData;
    auto isReady = [&](const std::string& questId) {
        const QuestData* quest = FindQuest(questId);
        return quest && QuestUtility::GetQuestProgressData(*quest, user.GetQuestSaveData(questId)).progressRatio >= 1;
    };
    return std::ranges::any_of(user.m_CurrentActiveQuests, isReady)
        || StoryEventsManager::Instance()->IsAnyTaskComplete();
}

void AchievementsDataManager::UpdateAchievementNotificationIcons()
{
    if (ShouldActivateAllTimeNotification() || ShouldActivateDailyNotification() || ShouldActivateQuestNotification())
        GlobalEvents::SendAchievementCompleted();
}

void AchievementsDataManager::HandlePlayerUIManagerLoaded()
{
    m_PlayerUIManagerLoaded = true;
    UpdateAchievementNotificationIcons();
}

// ---- Collecting

bool AchievementsDataManager::CollectAchievement(const std::string& category)
{
    auto found = m_AchievementsDict.find(category);
    if (found == m_AchievementsDict.end() || found->second.GetCompletionPercentage() < 1)
        return false;
    const auto& achievement = found->second;
    const auto paid = achievement.CurrentStage();
    auto account = UserAccountManager::Instance();
    auto& saved = account->m_UserData.m_AllAchievementsData.at(category);
    if (saved.m_AchievementCategoryLevel + 1 < int(achievement.m_Stages.size()))
        ++saved.m_AchievementCategoryLevel;
    else
        saved.m_AllStagesCleared = 1;
    account->SaveAchievement(true);

    // It has moved on already: a building that it pays may count towards this very achievement.
    bool isGems = paid.m_RewardType == RewardTypeEnum::GEMS;
    Rewards::Instance()->GetReward(paid.m_RewardType, isGems ? paid.m_AchievementReward : 1, paid.m_RewardItemID);
    GlobalEvents::SendAllTimeAchievementCollected();
    return true;
}

bool AchievementsDataManager::CollectDailyAchievement(const std::string& id)
{
    CheckForNewDay(); // what yesterday's row still shows is gone
    auto found = m_DailyAchievementsDict.find(id);
    if (found == m_DailyAchievementsDict.end() || !found->second.IsReady())
        return false;
    auto account = UserAccountManager::Instance();
    account->m_UserData.m_AllDailyAchievementsData.at(id).m_AchievementCleared = 1;
    account->SaveDailyAchievement(true);
    account->IncrementGems(found->second.m_AchievementReward);
    if (id == s_DailiesCollected)
        GlobalEvents::SendAllDailyAchievementCleared();
    else
        GlobalEvents::SendDailyAchievementProgressEvent(s_DailiesCollected);
    return true;
}

bool AchievementsDataManager::CollectQuest(const std::string& questId)
{
    auto account = UserAccountManager::Instance();
    const QuestData* quest = FindQuest(questId);
    auto& active = account->m_UserData.m_CurrentActiveQuests;
    auto slot = std::ranges::find(active, questId);
    if (!quest || slot == active.end())
        return false;
    auto& saved = account->m_UserData.GetQuestSaveData(questId);
    if (QuestUtility::GetQuestProgressData(*quest, saved).progressRatio < 1)
        return false;
    slot->clear();
    ++saved.m_QuestTimesCompleted;
    account->IncrementGems(quest->m_RewardGems);
    ActiveQuests::Instance()->PopulateQuests(); // which saves them
    GlobalEvents::SendQuestCollected();
    return true;
}

void AchievementsDataManager::HandleQuestCollected()
{
    CheckForNewDay(); // or it would count for yesterday
    m_QuestChain.Progress();
}

// ---- Days

std::string AchievementsDataManager::GetTimeLeftToday() const
{
    return fmt::format("{}{}", Global_Localisation::GetText("ACHIEVEMENT_DAILYQUEST_RESET"),
        TimeUtility::TimeToHourMinSecFormat(m_SecondsToResetDailyAchievements));
}

void AchievementsDataManager::HandlePlayerDataLoaded()
{
    NoteToday();
    if (m_PlayerUIManagerLoaded)
        UpdateAchievementNotificationIcons();
    if (m_PlayTimer.IsDone())
        m_PlayTimer = Start(CountSecondsPlayed());
}

// By the clock, since the game may have been left meanwhile.
void AchievementsDataManager::CheckForNewDay()
{
    double nextReset = std::atof(PlayerPreferenceInterface::Instance()->GetDailyAchievementResetTimestamp().c_str());
    double left = nextReset - TimeUtility::GetCurrentUnixTimestamp();
    m_SecondsToResetDailyAchievements = std::max(int(std::lrint(left)), 0);
    if (left <= 0) {
        GlobalEvents::SendDailyAchievementTimerEvent(); // the old day's last
        NoteToday();
    }
}

// Notes the coming midnight, and begins the day where it is a new one. A clock that was set back makes none.
void AchievementsDataManager::NoteToday()
{
    auto saved = PlayerPreferenceInterface::Instance();
    double now = TimeUtility::GetCurrentUnixTimestamp();
    std::string today = TimeUtility::GetUnixTimeStampToDate(now, 0), last = saved->GetLastDailyAchievementDate();
    double nextReset = TimeUtility::GetMidnight(TimeUtility::GetUnixTimeStampToDate(now, 1));
    saved->SetDailyAchievementResetTimestamp(fmt::format("{:.0f}", nextReset));
    m_SecondsToResetDailyAchievements = int(std::lrint(nextReset - now));
    if (TimeUtility::GetMidnight(today) <= TimeUtility::GetMidnight(last))
        return;
    saved->SetLastDailyAchievementDate(today);
    StartNewDay();
}

void AchievementsDataManager::StartNewDay()
{
    auto account = UserAccountManager::Instance();
    for (auto& [id, saved] : account->m_UserData.m_AllDailyAchievementsData)
        saved.m_AchievementProgress = saved.m_AchievementCleared = 0;
    account->SaveDailyAchievement(false);
    m_QuestChain.Reset();
    GlobalEvents::SendDailyAchievementsReset();
}

Routine AchievementsDataManager::CountSecondsPlayed()
{
    while (true) {
        if (auto played = m_DailyAchievementsDict.find(s_SecondsPlayed);
            played != m_DailyAchievementsDict.end() && !played->second.IsReached()) {
            GlobalEvents::SendDailyAchievementProgressEvent(s_SecondsPlayed);
            GlobalEvents::SendDailyAchievementTimeSpentProgressEvent();
        }
        CheckForNewDay();
        GlobalEvents::SendDailyAchievementTimerEvent();
        co_await Seconds(1);
    }
}
