#pragma once
#include "game/ui/UI_Button.h"

class FacilityData;
class ZimzimNumber;

// A row of the facilities tab: builds a facility and raises its level, by as many levels as the menu's multiplier says.
class UI_Facilities_ItemBar : public Component {
public:
    void SetupData(int facilityIndex);
    void UpdateUI();

    ZimzimNumber GetCurrentUpgradeCost() const;
    bool CanAffordNextUpgrade() const; // with Koins to spare
    bool IsBuilt() const { return Level() > 0; }
    Ref<SceneObject> GetUpgradeButton() const { return &m_LevelUpButton->Object(); }

    void ShowSelected(bool selected);

private:
    Fields Bound() override;
    void OnEnable() override;

    int Level() const; // 0: not built
    bool IsLocked() const; // by the HQ's level
    std::string Requirement() const;
    void ShowLocked(bool locked);
    void UpgradeFac(); // the button
    void BuildFacility();
    void OnFacilityIconClicked();

    Ref<UI_TextmeshWithUnderlay> m_FacilityNameText, m_FacilityLevelText, m_PKGIncreaseText, m_PKGRateText,
        m_ButtonStateText;
    Ref<SceneObject> m_Facts, m_Rate; // lines that only a built one has
    Ref<UI_Button> m_LevelUpButton, m_IconButton;
    Ref<Image> m_FacilityIcon, m_PKGIncreaseIcon, m_Plate, m_Tile;
    Ref<SceneObject> m_Lock, m_Selected;
    Ref<Sprite> m_OpenPlate, m_LockedPlate, m_LockedTile;
    std::vector<Ref<Sprite>> m_Tiles; // in turn
    Colour m_TextColour, m_PKGIncreaseColor;
    float m_BuildDelay = 0.7f; // seconds, in which the camera flies there

    Ref<FacilityData> m_Template;
    int m_FacilityIndex = 0;
    int m_LevelsOnTheWay = 0; // of a first purchase that waits for the camera
};
