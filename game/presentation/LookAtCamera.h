#pragma once
#include "engine/scene/Component.h"

// Keeps its object turned to the camera. A canvas is read from behind: below this one it needs a rotation of 180.
class LookAtCamera : public Component {
private:
    Fields Bound() override { return { FIELD(m_SizedAsHud) }; }
    void OnLateUpdate() override;

    bool m_SizedAsHud = false; // from near and far it is as large as on the HUD: one unit is one of a canvas
};
