#pragma once
#include "game/ui/UI_Button.h"

class FacilityData;

// A row of the facilities tab: builds a facility and raises its level, by as many levels as the menu's multiplier says.
class UI_Facilities_ItemBar : public Component {
public:
    void SetupData(int facilityIndex);
    Ref<SceneObject> GetUpgradeButton() const { return &m_LevelUpButton->Object(); }

private:
    Fields Bound() override;
    void OnEnable() override;

    void UpdateUI();
    std::string Requirement() const;
    void ShowLocked(bool locked);
    void UpgradeFac(); // the button
    void OnFacilityIconClicked();
    void OpenPrestige();

    Ref<UI_TextmeshWithUnderlay> m_FacilityNameText, m_FacilityLevelText, m_PKGIncreaseText, m_PKGRateText,
        m_ButtonStateText;
    Ref<SceneObject> m_Facts, m_Rate; // lines that only a built one has
    Ref<UI_Button> m_LevelUpButton, m_IconButton;
    Ref<UI_Button> m_PrestigeButton; // with the level of its ability; for those who know sparks
    Ref<Image> m_FacilityIcon, m_PKGIncreaseIcon, m_Plate, m_Tile;
    Ref<SceneObject> m_Lock, m_Selected;
    Ref<Sprite> m_OpenPlate, m_LockedPlate, m_LockedTile;
    Colour m_TextColour, m_PKGIncreaseColor;

    Ref<FacilityData> m_Template;
    int m_FacilityIndex = 0;
};
