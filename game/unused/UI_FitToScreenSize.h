#pragma once
#include "engine/ui/Rect.h"

// Keeps a rectangle a little larger than the screen.
class UI_FitToScreenSize : public Component {
private:
    Fields Bound() override { return { OPTIONAL(m_TargetRectTransform), FIELD(m_OverScale) }; }
    void OnAwake() override;
    void Fit();

    Ref<Rect> m_TargetRectTransform; // its own when not given
    float m_OverScale = 1.1f;
};
