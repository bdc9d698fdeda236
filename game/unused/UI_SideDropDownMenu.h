#pragma once
#include "engine/motion/Animator.h"

// A bar of tools that an arrow slides out and in.
class UI_SideDropDownMenu : public Component {
public:
    void OnClickPanelArrow();
    void OnClickEditMode(); // needs the room
    void OnConfirmBuildingComplete();

private:
    Fields Bound() override
    {
        return { FIELD(m_ToolsBar), ACTION(OnClickPanelArrow), ACTION(OnClickEditMode),
            ACTION(OnConfirmBuildingComplete) };
    }
    void OnEnable() override { m_IsPanelOpen = false; }

    Ref<Animator> m_ToolsBar;
    bool m_IsPanelOpen = false;
};
