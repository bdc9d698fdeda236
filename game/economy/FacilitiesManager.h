#pragma once
#include "game/core/Singleton.h"

class ZimzimNumber;

// The facilities that stand on the island, by their index: shows what the player has built, and levels it up. Each
// child of its object is one place, with the House that may stand there and the Site that is seen until then.
class FacilitiesManager : public Singleton<FacilitiesManager> {
public:
    // Puts every facility into its saved state, and says so: the Koins start to flow.
    void ShowSavedFacilities();

    void ActivateFacility(int index, bool playFX);
    void DeactivateFacility(int index); // its building site is seen instead
    void UpdateFacility(int index); // another level pays another rate
    bool IsFacilityActive(int index) const;
    int GetActiveFacilityCount() const;

    // ---- Levels
    int GetLevel(int index) const; // 0: not built
    bool IsLocked(int index) const; // by the HQ's level
    ZimzimNumber GetUpgradeCost(int index) const; // of as many levels as the menu's multiplier says
    bool CanAffordNextUpgrade(int index) const; // with Koins to spare
    bool UpgradeFacility(int facilityIndex, int levels); // false where it can't be paid

    Ref<SceneObject> GetFacility(int index) const;

private:
    void Initialise() override;
    void OnEnable() override;
    void HandleFacilityUpgraded(int index, int skin, int level);

    std::vector<Ref<SceneObject>> m_OriginalFacilities, m_ConstructionMeshes; // by facility index
};
