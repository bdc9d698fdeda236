#pragma once
#include "engine/ui/ScrollView.h"
#include "game/core/Singleton.h"

class UI_Facilities_ItemBar;

// The build menu's tab of facilities: a row for each. Only rows in view are active.
class UI_Facilities : public Singleton<UI_Facilities> {
public:
    // Makes the rows and puts the island's facilities into their saved state. Runs before the tab was ever shown.
    void PopulateFacilities();

    bool CanAffordNextUpgrade() const; // of any, with Koins to spare
    bool CanAffordNewFacility() const;
    Ref<SceneObject> GetFacilityUpgradeButton(int facilityIndex) const;

    // ---- The camera: to a facility, and home at the second call, or when the menu closes
    void SetFacility(int facilityIndex);
    void LookAtFacility(int facilityIndex);
    void LookHome();

private:
    Fields Bound() override;
    void OnEnable() override;

    void UpdateUI();
    void PopulateInViewList();
    void CheckIfAnyFacUnlocked();
    void ResetFacilitySelection();

    Ref<UI_Facilities_ItemBar> m_FacilityItemTemplate;
    Ref<Rect> m_ItemBarParent; // what scrolls
    Ref<ScrollView> m_ScrollRectComp;
    float m_VerticalOffset = 190; // from row to row

    std::vector<Ref<UI_Facilities_ItemBar>> m_FullFacilityList; // by facility index
    int m_SelectedFacility = -1;
    bool m_IsLooking = false; // at one of them
    float m_DistanceFactor = 1.7f, m_HeightOffset = -0.55f; // the open menu leaves little room for it
    int m_AnnouncedLevel = 0; // of the HQ: facilities up to it are known to the player
};
