#pragma once
#include "game/troops/TroopUnlockData.h"
#include "game/world/Catalogue.h"

// The catalogue of troops.
class TroopDataManager : public Catalogue<TroopDataManager, TroopUnlockData> {
public:
    // An empty one, and an error, for an unknown name.
    const TroopUnlockData& GetUnlockData(std::string_view techName) const;
    bool IsGemTroop(std::string_view techName) const { return IsGemItem(techName); }
    bool IsSeasonalTroop(std::string_view techName) const { return IsSeasonalItem(techName); }

    const ZimzimNumber& GetNextTroopCost() const { return m_UpgradeCost.Get(); }
    void StartLoadingCostData(); // from the number of troops bought

    // False for a name that no troop has.
    bool GetRewardTroop(const std::string& technicalName, int quantity, bool addToCount);

    bool m_TroopDataLoaded = false;

private:
    void Initialise() override;
    void OnEnable() override;
    void OnStart() override;
};
