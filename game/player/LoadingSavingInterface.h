#pragma once
#include "game/player/SaveRecords.h"
#include <optional>

// The files that hold the player's buildings and troops, a line for each record. None is given where nothing usable is
// stored.
class LoadingSavingInterface {
public:
    static constexpr const char *BuildingFile = "Data/building.dat", *TroopFile = "Data/troop.dat";

    static std::optional<UserBuildingsData> LoadBuildingData();
    static std::optional<UserTroopsData> LoadTroopData();
    static void SaveBuildingData(const UserBuildingsData& buildingData);
    static void SaveTroopData(const UserTroopsData& troopData);
    // An empty file takes its place with the commit of this frame: until then the old one stays.
    static void DeleteBuildingData();
    static void DeleteTroopData();
};
