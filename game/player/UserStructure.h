#pragma once
#include <string>
#include <variant>

// The members of the player's row in the shared database, by the names that the row has.
enum class EnumUserStructure {
    timestamp,
    lv,
    exp,
    koinsValue,
    koinsExponent,
    gems,
    passiveRateValue,
    passiveRateExponent,
    totBuildingPlaced,
    totBuildingBought,
    totTroopPlaced,
    totTroopBought,
    tutState,
    udid,
    sType,
    sId,
    authId,
    curSpark,
    allSpark,
    seaCurr,
    islandSkin,
    COUNT
};

using RowValue = std::variant<int, std::string>;
