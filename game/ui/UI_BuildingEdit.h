#pragma once
#include "game/ui/UI_Button.h"

// The bar of edit mode: confirms, turns or puts away the selected building.
class UI_BuildingEdit : public Component {
private:
    Fields Bound() override;
    void OnEnable() override;
    void OnDisable() override;
    void UpdateButtonsInteractability();
    void HandleBuildingConfirmed();
    void HandleBuildingRotate();
    void HandleBuildingRemoved();

    Ref<UI_Button> m_ConfirmButton, m_RotateButton, m_RemoveButton;
    Ref<Text> m_ConfirmButtonText, m_RotateButtonText, m_RemoveButtonText;
    Ref<Rect> m_ViewButton; // makes room for the bar
    float m_BarRise = 90;
    Colour originalTextColor = Colour::Bytes(71, 57, 37);
};
