#pragma once
#include "engine/ui/Image.h"

// Paints its image green and back again: shows that a tool is on.
class EditorButton_ColorScript : public Component {
    Fields Bound() override { return { ACTION(ToggleColor) }; }
    void OnStart() override;
    void ToggleColor();

    Ref<Image> m_Image;
    Colour m_OriginalColor;
    bool m_ToggleColor = false;
};
