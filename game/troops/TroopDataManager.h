#pragma once
#include "game/troops/TroopUnlockData.h"
#include "game/troops/Troop_DataScript.h"
#include "game/world/Catalogue.h"

// The catalogue of troops, and those that live on the island.
class TroopDataManager : public Catalogue<TroopDataManager, TroopUnlockData> {
public:
    // An empty one, and an error, for an unknown name.
    const TroopUnlockData& GetUnlockData(std::string_view techName) const;
    bool IsGemTroop(std::string_view techName) const { return IsGemItem(techName); }
    bool IsSeasonalTroop(std::string_view techName) const { return IsSeasonalItem(techName); }

    const ZimzimNumber& GetNextTroopCost() const { return m_UpgradeCost.Get(); }
    void StartLoadingCostData(); // from the number of troops bought

    // ---- Ways to get one. It comes to the island at once.
    void BuyTroop(std::string technicalName);
    // False for a name that no troop has.
    bool GetRewardTroop(const std::string& technicalName, int quantity, bool addToCount);

    // ---- The inventory
    bool HasRoomForMore() const; // on the island
    void PlaceTroop(std::string_view technicalName); // one that is stored, somewhere on the island
    void KeepTroop(std::string_view technicalName); // one of those on the island
    void KeepAllTroops();

    // ---- Live troops
    void AddTroopDataScript(Ref<Troop_DataScript> troop) { m_AllRuntimeTroops.push_back(troop); }
    void RemoveTroopDataScript(Ref<Troop_DataScript> troop) { std::erase(m_AllRuntimeTroops, troop); }
    void TakeAway(const std::shared_ptr<TroopCreatedData>& record); // the one that stands for it
    void LimitTroops(); // the oldest beyond the most that the island holds go to the inventory
    std::vector<Ref<Troop_DataScript>> m_AllRuntimeTroops; // the oldest first

    bool m_TroopDataLoaded = false;

private:
    void OnEnable() override;
    void OnStart() override;
    void HandleTroopPrestigeEvent();
    static std::shared_ptr<TroopCreatedData> FindRecord(std::string_view technicalName, bool isPlaced);
    static void CountPlaced();
    std::shared_ptr<TroopCreatedData> AddTroop(const std::string& technicalName, bool addToCount);
};
