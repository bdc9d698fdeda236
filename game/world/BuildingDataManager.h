#pragma once
#include "engine/base/Strings.h"
#include "game/world/BuildingUnlockData.h"
#include "game/world/Building_DataScript.h"
#include "game/world/Catalogue.h"
#include "game/world/ZimzimBuildingType.h"

// The catalogue of buildings, and those that stand on the island.
class BuildingDataManager : public Catalogue<BuildingDataManager, BuildingUnlockData> {
public:
    // ---- Kinds, told by the technical name
    bool IsTree(std::string_view techName, ZimzimBuildingType treeType) const;
    bool IsKoinStorage(std::string_view techName) const { return Contains(techName, "SILOCOIN"); }
    bool IsTower(std::string_view techName) const { return Contains(techName, "DEFTOWER"); }
    bool IsGemBuilding(std::string_view techName) const { return IsGemItem(techName); }
    bool IsSeasonalBuilding(std::string_view techName) const { return IsSeasonalItem(techName); }

    const ZimzimNumber& GetNextBuildingCost() const { return m_UpgradeCost.Get(); }
    void StartLoadingCostData(); // from the number of buildings bought

    // ---- Ways to get one
    // Pays for a building whose place has been confirmed, and records it.
    void BuyBuilding(const BuildingUnlockData& row, std::shared_ptr<BuildingCreatedData> record);
    // Into the inventory. False for a name that no building has.
    bool GetRewardBuilding(const std::string& technicalName, int quantity);

    // ---- The inventory. The first two lead into edit mode, where the player decides; false where there is no such
    // building, or no place for it.
    bool PlaceBuilding(std::string_view technicalName); // one that is stored
    bool KeepBuilding(std::string_view technicalName); // one of those on the island
    void KeepAllBuildings();

    // ---- Live buildings
    void AddBuildingDataScript(Ref<Building_DataScript> building) { m_AllRuntimeBuildings.push_back(building); }
    void RemoveBuildingDataScript(Ref<Building_DataScript> building) { std::erase(m_AllRuntimeBuildings, building); }
    std::vector<Ref<Building_DataScript>> m_AllRuntimeBuildings; // in the order in which they came

    bool m_BuildingDataLoaded = false;

private:
    void OnEnable() override;
    void OnStart() override;
    void HandlePlayerDataLoaded();
    void HandleHQLevelUp();
    void ShowWhatTheHQOpens();
    void HandleRepopulateBuildings();
    void TakeAwayAll();
    void HandleBuildingPrestigeEvent();
    void ShowWhatItOpens(const std::string& technicalName);

    int m_AnnouncedLevel = 0; // of the HQ: what it opens up to there is known to the player
};
