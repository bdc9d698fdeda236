#pragma once
#include "game/ui/UI_Button.h"

// The button of a tab in the build menu. The chosen one stands in the list's own panel, with a larger icon.
class UI_CategoryButton : public UI_Button {
public:
    void SetChosen(bool chosen);

private:
    Fields Bound() override;

    Ref<SceneObject> m_Chosen;
    float m_ChosenScale = 1.26f;
    bool m_IsChosen = false;
};
