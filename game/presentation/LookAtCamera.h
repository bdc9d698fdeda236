#pragma once
#include "engine/scene/Component.h"

// Keeps its object turned to the camera. A canvas is read from behind: below this one it needs a rotation of 180.
class LookAtCamera : public Component {
private:
    void OnLateUpdate() override;
};
