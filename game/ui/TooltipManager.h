#pragma once
#include "game/ui/UI_ZimzimTooltip.h"

// Opens and closes the one tooltip of the HUD, which hears nothing while it is hidden.
class TooltipManager : public Component {
    Fields Bound() override { return { FIELD(m_Tooltip) }; }
    void OnEnable() override;
    void HandleTooltipRequest(const std::string& localizedTextID, Ref<Sprite> refSprite, const Area& control);
    void HandleTooltipHide();

    Ref<UI_ZimzimTooltip> m_Tooltip;
};
