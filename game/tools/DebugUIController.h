#pragma once
#include "engine/scene/Component.h"

class Text;

// Shows how far the island's camera is zoomed out.
class DebugUIController : public Component {
    Fields Bound() override;
    void OnLateUpdate() override;
    void SetZoom(float zoomValue);

    Ref<Text> m_ZoomText;
};
