#pragma once
#include "game/ui/UI_Button.h"

// A button that slides a panel out, and in again at the next press or at one beside it.
class GridButton_Controller : public Component {
public:
    void SetGridSliderActive();
    void OffGridSlider(); // at once

private:
    Fields Bound() override
    {
        return { FIELD(m_GridSliderObject), FIELD(m_ClickToExit), ACTION(SetGridSliderActive), ACTION(OffGridSlider) };
    }
    void OnStart() override;
    void ShowSlider(bool show);

    bool m_GridSliderActive = false;
    Ref<SceneObject> m_GridSliderObject; // its animator's "Active" slides it
    Ref<UI_Button> m_ClickToExit; // covers everything beside the panel
};
