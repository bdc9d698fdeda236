#pragma once
#include "game/core/Singleton.h"
#include "game/screens/ItemFilter.h"
#include "game/ui/UI_Button.h"

class UI_Buildings;
class UI_Troops;

// Narrows the build menu's lists of buildings and of troops. Each list keeps a filter of its own for as long as the
// game runs. During the tutorial the lists show only what it speaks of.
class UI_FilterPanel : public Singleton<UI_FilterPanel> {
public:
    void ToggleFilterPanel();
    void HideFilterPanel();
    void ShowList(int tab); // of the build menu: fills it if something has changed since
    void RefreshFilteredResults(); // all lists are filled anew
    void ClearFilters(); // of this list; what is unlocked and the colour stay chosen

    ItemFilter& Current() { return m_Filters[m_IsForTroops]; }
    void OnFilterChanged();
    Event<> Changed; // which buttons are chosen

private:
    Fields Bound() override;
    void OnAwake() override;
    void OnUpdate() override;
    void HandleTutorialStage(int stage);

    Ref<UI_Buildings> m_BuildingUI;
    Ref<UI_Troops> m_TroopUI;
    Ref<SceneObject> m_TroopTypeFilter, m_BuildingTypeFilter, m_Panel;
    Ref<UI_Button> m_FilterButton;
    ItemFilter m_Filters[2]; // of buildings and troops
    bool m_IsOld[2] = { true, true };
    bool m_IsForTroops = false;
};

// One choice: of the kind of its only value that is set. A second tap takes it back.
class UI_FilterButtons : public Component {
private:
    Fields Bound() override;
    void OnEnable() override;
    void OnButtonClicked();
    void ShowWhetherChosen();
    template <class Change> void ForItsKind(Change change);

    ItemFilter m_Value { .availability = AvailabilityType::Unset };
    Ref<SceneObject> m_Backing; // shown while it is chosen
};
