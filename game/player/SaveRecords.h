#pragma once
#include "game/core/ZimzimNumber.h"
#include <memory>
#include <string>
#include <vector>

// The small records of the player's save. Those of buildings and troops are shared with the live objects they stand
// for: the object writes its place into its own record, and the next save of the unit takes it along.

struct BuildingCreatedData {
    bool m_Placed = false;
    std::string m_TechName;
    float m_PosX = 0, m_PosY = 0, m_PosZ = 0;
    float m_Angle = 0;
    int m_Index = 0;
};

struct BuildingQuantityData {
    std::string m_TechName;
    int m_QuantityOwned = 0;
};

struct TroopCreatedData {
    bool m_Placed = false;
    std::string m_TechName;
    int m_Index = 0;
};

struct TroopQuantityData {
    std::string m_TechName;
    int m_QuantityOwned = 0;
};

struct UserBuildingsData {
    std::vector<std::shared_ptr<BuildingCreatedData>> m_AllCreatedBuildingData; // in creation order
    std::vector<BuildingQuantityData> m_AllOwnedBuildings;
};

struct UserTroopsData {
    std::vector<std::shared_ptr<TroopCreatedData>> m_AllCreatedTroopData;
    std::vector<TroopQuantityData> m_AllOwnedTroops;
};

struct FacilitySaveData {
    std::string m_FacilityName;
    int m_FacilityLevel = 0; // 0: not built
    int m_FacilitySkinIndex = 0;
};

struct BoostSaveData {
    int m_BoostType = 0; // a BoostType
    int m_BoostLevel = 0; // 0: never unlocked
};

struct AchievementsSaveData {
    std::string m_AchievementCategoryID;
    int m_AchievementCategoryLevel = 0; // the current stage
    // Counts on since the game began, for all stages; of an HQ or facility it is the highest level.
    int m_AchievementProgress = 0;
    ZimzimNumber m_KoinsEarned = 0; // of the one achievement that counts them
    int m_AllStagesCleared = 0; // 1 once the last reward was collected
};

struct DailyAchievementsSaveData {
    std::string m_AchievementID;
    int m_AchievementProgress = 0; // never above the target
    int m_AchievementCleared = 0; // 1 once today's reward was collected
};

struct QuestSaveData {
    std::string m_QuestID;
    int m_QuestTimesCompleted = 0;
};
