#include "game/progression/AchievementsData.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"

namespace {
template <class All> const auto& EntryOf(const All& all, const std::string& id)
{
    static const typename All::mapped_type None; // before the player is loaded
    auto found = all.find(id);
    return found == all.end() ? None : found->second;
}
}

const AchievementsSaveData& AchievementsData::Saved() const
{
    return EntryOf(UserAccountManager::Instance()->m_UserData.m_AllAchievementsData, m_AchievementCategoryID);
}

const AchievementsData::Stage& AchievementsData::CurrentStage() const
{
    return m_Stages[size_t(Saved().m_AchievementCategoryLevel)];
}

float AchievementsData::GetCompletionPercentage() const
{
    const auto& saved = Saved();
    if (saved.m_AllStagesCleared)
        return -1;
    const Stage& stage = CurrentStage();
    if (m_AchievementCategoryID == Koins)
        return saved.m_KoinsEarned.GetProgressRatio(stage.m_TargetKoins);
    int target = stage.m_AchievementTargetValue;
    return target > 0 ? float(saved.m_AchievementProgress) / float(target) : 0; // a target of 0 is a fault of the table
}

const DailyAchievementsSaveData& DailyAchievementsData::Saved() const
{
    return EntryOf(UserAccountManager::Instance()->m_UserData.m_AllDailyAchievementsData, m_AchievementID);
}

bool DailyAchievementsData::IsReached() const
{
    return m_AchievementTargetValue > 0 && Saved().m_AchievementProgress >= m_AchievementTargetValue;
}

bool DailyAchievementsData::IsReady() const
{
    return IsReached() && !Saved().m_AchievementCleared;
}
