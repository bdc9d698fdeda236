#pragma once
#include "game/core/RewardTypeEnum.h"
#include "game/core/ZimzimNumber.h"
#include <string>
#include <vector>

struct AchievementsSaveData;
struct DailyAchievementsSaveData;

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

    const AchievementsSaveData& Saved() const; // how far the player is, in his record
    const Stage& CurrentStage() const;
    // Of the current stage: 1 or more is ready to collect, -1 means that all stages are cleared.
    float GetCompletionPercentage() const;

    std::string m_AchievementCategoryID;
    int m_TableRow = 0; // its place among the others
    std::vector<Stage> m_Stages; // never empty
};

// One of the six small tasks of a day.
class DailyAchievementsData {
public:
    const DailyAchievementsSaveData& Saved() const; // how far the player is, in his record
    bool IsReached() const;
    bool IsReady() const; // to collect

    std::string m_AchievementID, m_AchievementTitle, m_AchievementDesc, m_IconName;
    int m_AchievementTargetValue = 0, m_AchievementReward = 0; // gems
};
