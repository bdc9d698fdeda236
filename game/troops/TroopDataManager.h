#pragma once
#include "game/core/Singleton.h"
#include "game/troops/TroopUnlockData.h"
#include "game/world/Catalogue.h"

// What troops there are, what kind each is, and what the next one costs.
class TroopDataManager : public Singleton<TroopDataManager> {
public:
    // An empty one, and an error, for an unknown name.
    const TroopUnlockData& GetUnlockData(std::string_view techName) const;
    bool IsGemTroop(std::string_view techName) const;
    bool IsSeasonalTroop(std::string_view techName) const;

    // ---- The next troop's price, the same for every kind
    const ZimzimNumber& GetNextTroopCost() const { return m_UpgradeCost.Get(); }
    void IncrementUpgradeCost() { m_UpgradeCost.Increment(); }
    void StartLoadingCostData(); // from the number of troops bought

    // False for a name that no troop has.
    bool GetRewardTroop(const std::string& technicalName, int quantity, bool addToCount);

    bool m_TroopDataLoaded = false;
    std::vector<TroopUnlockData> m_UnlockData; // in the table's order; a bad row leaves an empty entry
    std::vector<std::string> m_GemTroopList, m_SeasonalTroopList;

private:
    Fields Bound() override { return { FIELD(m_GemTroopList) }; }
    void Initialise() override;
    void OnEnable() override;
    void OnStart() override;

    NextPrice m_UpgradeCost;
};
