#pragma once
#include "engine/base/Strings.h"

// The people that a building or troop belongs to, and the key of the menus' filters.
enum class TroopRace { Unset, SMOL, PLEM, TECK, SPECSMOL, SPECPLEM, SPECTECK, ALL };

inline TroopRace RaceOf(std::string_view technicalName)
{
    auto has = [&](std::string_view word) { return Contains(technicalName, word); };
    return has("SMOL") ? TroopRace::SMOL
        : has("PLEM")  ? TroopRace::PLEM
        : has("TECK")  ? TroopRace::TECK
                       : TroopRace::Unset;
}

// The colour that a building or troop comes in, told by its technical name.
enum class ColourType { Unset, BLUE, RED, CYAN, VIOLET };

inline ColourType ColourOf(std::string_view technicalName)
{
    auto has = [&](std::string_view word) { return Contains(technicalName, word); };
    return has("RED")   ? ColourType::RED
        : has("CYAN")   ? ColourType::CYAN
        : has("VIOLET") ? ColourType::VIOLET
                        : ColourType::BLUE;
}
