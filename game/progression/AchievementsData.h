#pragma once
#include "game/core/RewardTypeEnum.h"
#include "game/core/ZimzimNumber.h"
#include <string>
#include <vector>

// One achievement: stages that are reached one after the other, each with a higher target and a reward.
class AchievementsData {
public:
    static inline const std::string Koins = "REACH_KOINAMOUNT"; // the one that counts Koins

    struct Stage {
        std::string m_AchievementID, m_AchievementDesc;
        int m_AchievementTargetValue = 0;
        ZimzimNumber m_TargetKoins; // in place of the target, where Koins are counted
        RewardTypeEnum m_RewardType = RewardTypeEnum::GEMS;
        std::string m_RewardItemID; // of a troop or building
        int m_AchievementReward = 0; // how many gems or items
    };

    const Stage& CurrentStage() const { return m_Stages[m_CategoryLevel]; }
    // Of the current stage: 1 or more is ready to collect, -1 means that all stages are cleared.
    float GetCompletionPercentage() const;

    std::string m_AchievementCategoryID;
    int m_TableRow = 0; // its place among the others
    std::vector<Stage> m_Stages; // never empty
    int m_CategoryLevel = 0; // the current stage
    // Counts on since the game began, for all stages; of an HQ or facility it is the level.
    int m_AchievementProgress = 0;
    ZimzimNumber m_KoinsEarned;
    int m_AllStagesCleared = 0; // 1 once the last reward was collected
    bool m_IsChanged = false; // in this frame, and not stored yet
};

// One of the six small tasks of a day.
class DailyAchievementsData {
public:
    bool IsReached() const { return m_AchievementTargetValue > 0 && m_AchievementProgress >= m_AchievementTargetValue; }
    bool IsReady() const { return IsReached() && !m_Cleared; } // to collect

    std::string m_AchievementID, m_AchievementTitle, m_AchievementDesc;
    int m_AchievementTargetValue = 0, m_AchievementReward = 0; // gems
    int m_AchievementProgress = 0; // never above the target
    int m_Cleared = 0; // 1 once today's reward was collected
    bool m_IsChanged = false; // in this frame, and not stored yet
};
