#pragma once
#include "game/core/Singleton.h"

// Begins the island anew for sparks, and the further the HQ was, the more of them. The HQ and the facilities go back to
// their first levels and the Koins are lost, with all that was bought for Koins; what cost gems or came with a season
// stays in the inventory.
class Prestige : public Singleton<Prestige> {
public:
    static int CalculatePrestigeCurrencyEarned(); // sparks that it would bring now; -1 below its least level

private:
    void OnEnable() override;
    void HandlePrestigeEvent();
    void PrestigeFacilities();
    void PrestigeTroopsAndBuildings();
};
