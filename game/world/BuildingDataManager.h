#pragma once
#include "game/core/Singleton.h"
#include "game/world/BuildingUnlockData.h"
#include "game/world/Catalogue.h"
#include "game/world/ZimzimBuildingType.h"

// What buildings there are, what kind each is, and what the next one costs.
class BuildingDataManager : public Singleton<BuildingDataManager> {
public:
    // ---- Kinds, told by the technical name
    bool IsTree(std::string_view techName, ZimzimBuildingType treeType) const;
    bool IsKoinStorage(std::string_view techName) const { return techName.find("SILOCOIN") != techName.npos; }
    bool IsTower(std::string_view techName) const { return techName.find("DEFTOWER") != techName.npos; }
    bool IsGemBuilding(std::string_view techName) const;
    bool IsSeasonalBuilding(std::string_view techName) const;

    // ---- The next building's price, the same for every kind
    const ZimzimNumber& GetNextBuildingCost() const { return m_UpgradeCost.Get(); }
    void IncrementUpgradeCost() { m_UpgradeCost.Increment(); }
    void StartLoadingCostData(); // from the number of buildings bought

    // Into the inventory. False for a name that no building has.
    bool GetRewardBuilding(const std::string& technicalName, int quantity);

    bool m_BuildingDataLoaded = false;
    std::vector<BuildingUnlockData> m_UnlockData; // in the table's order; a bad row leaves an empty entry
    std::vector<std::string> m_GemBuildingList, m_SeasonalBuildingList;

private:
    Fields Bound() override { return { FIELD(m_GemBuildingList) }; }
    void Initialise() override;
    void OnEnable() override;
    void OnStart() override;
    void HandlePlayerDataLoaded();
    void HandleHQLevelUp();

    NextPrice m_UpgradeCost;
    int m_AnnouncedLevel = 0; // of the HQ: what it opens up to there is known to the player
};
