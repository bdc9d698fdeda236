#pragma once
#include "game/world/TroopRace.h"
#include <span>
#include <string>

// GIVEN troops come from rewards and shops; the others are bought once their barracks is owned.
enum class TroopUnlockCondition { GIVEN, BARRACKREQUIRED };

// One kind of troop: a row of the troop table.
struct TroopUnlockData {
    static constexpr int CellCount = 16;

    // False when a cell can't be read; the row is then empty.
    bool PopulateData(std::span<const std::string_view> cells);
    bool IsTroopUnlocked() const;
    int GetOwnedCount() const;

    std::string m_TechnicalName, m_LoreName;
    bool m_Seasonal = false, m_AddToCount = false, m_Unlocked = false, m_Flying = false;
    TroopRace m_Race = TroopRace::Unset;
    ColourType m_Colour = ColourType::Unset;

    TroopUnlockCondition m_UnlockCondition = TroopUnlockCondition::GIVEN;
    std::string m_UnlockConditionText;
    std::string m_UnlockBarrackRequiredTechnicalName, m_UnlockBarrackRequiredLoreName;
};
