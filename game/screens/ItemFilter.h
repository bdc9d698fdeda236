#pragma once
#include "engine/base/Strings.h"
#include "game/world/TroopRace.h"

enum class TroopType { Unset, GROUND, AIR };
enum class BuildingType { Unset, TROOP, TOWER, KOINTAINER, TREE, MISC };
enum class AvailabilityType { Unset, NEW, UNLOCKED }; // unlocked and none owned yet; unlocked

// What the player is looking for in a list of buildings or troops. Unset asks for nothing.
struct ItemFilter {
    TroopRace race = TroopRace::Unset;
    TroopType troopType = TroopType::Unset;
    BuildingType buildingType = BuildingType::Unset;
    AvailabilityType availability = AvailabilityType::UNLOCKED;
    ColourType colour = ColourType::Unset;

    bool operator==(const ItemFilter&) const = default;

    // What both kinds of items have in common.
    template <class Row> bool Passes(const Row& row, bool isUnlocked) const
    {
        return (race == TroopRace::Unset || Contains(row.m_TechnicalName, EnumName(race)))
            && (colour == ColourType::Unset || row.m_Colour == colour)
            && (availability == AvailabilityType::Unset
                || (isUnlocked && (availability == AvailabilityType::UNLOCKED || row.GetOwnedCount() == 0)));
    }
};
