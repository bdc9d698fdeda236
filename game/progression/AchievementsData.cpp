#include "game/progression/AchievementsData.h"

float AchievementsData::GetCompletionPercentage() const
{
    if (m_AllStagesCleared)
        return -1;
    if (m_AchievementCategoryID == Koins)
        return m_KoinsEarned.GetProgressRatio(CurrentStage().m_TargetKoins);
    int target = CurrentStage().m_AchievementTargetValue;
    return target > 0 ? float(m_AchievementProgress) / float(target) : 0; // a target of 0 is a fault of the table
}
