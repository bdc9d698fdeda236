#pragma once
#include "game/ui/UI_Button.h"

class UI_Inventory_List;

// The bag: everything that the player owns, kind by kind, and how much of it stands on the island.
class UI_Inventory : public Component {
public:
    void Initialise() { ShowSelectedTab(TROOPS); }

private:
    enum Tab { TROOPS, BUILDINGS };

    Fields Bound() override;
    void OnEnable() override;
    void OnClickTab(Tab index);
    void ShowSelectedTab(Tab index);
    void Refresh();
    void HandleModifyBuildings(); // the player has to see the island now
    void ShowHelp();

    void KeepAllConfirmation();
    void KeepAll();
    bool IsAnyPlaced() const; // of the chosen tab
    std::string_view KindsName() const; // "troops" or "buildings"

    std::vector<Ref<UI_Button>> m_CategorySelectionBar; // by tab
    std::vector<Ref<UI_Inventory_List>> m_Lists; // by tab
    Ref<Text> m_TroopCountText, m_BuildingCountText;
    Ref<UI_Button> m_KeepAllButton;
    Colour m_SelectedTextColor = Colour::Bytes(22, 29, 32), m_NormalTextColor = Colour::Bytes(88, 164, 193);
    Colour m_SelectedCountTextColor = Colour::Bytes(65, 102, 129), m_NormalCountTextColor = Colour::Bytes(25, 38, 47);

    Tab m_SelectedTabIndex = TROOPS;
};
