#pragma once
#include "game/world/TroopRace.h"
#include <span>
#include <string>

enum class BuildingUnlockCondition { NONE, HQLEVEL, PREVBUILDINGBUILT };

// One building that can be bought: a row of the building table.
struct BuildingUnlockData {
    static constexpr int CellCount = 14;

    // False when a cell can't be read; the row is then empty.
    bool PopulateData(std::span<const std::string_view> cells);
    bool IsBuildingUnlocked() const;
    int GetOwnedCount() const;

    std::string m_TechnicalName, m_LoreName;
    bool m_Seasonal = false, m_AddToCount = false, m_Unlocked = false;
    TroopRace m_Race = TroopRace::Unset;
    ColourType m_Colour = ColourType::Unset;

    BuildingUnlockCondition m_UnlockCondition = BuildingUnlockCondition::NONE;
    std::string m_UnlockConditionText; // tells the player what is missing
    int m_HQLevelRequired = 0;
    std::string m_UnlockBuildingRequiredTechnicalName, m_UnlockBuildingRequiredLoreName;
    int m_UnlockBuildingQuantity = 0;
};
