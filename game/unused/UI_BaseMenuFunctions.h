#pragma once
#include "engine/scene/Component.h"

// Small operations for calls that are bound in templates.
class UI_BaseMenuFunctions : public Component {
public:
    void DestroyThis() { Object().Destroy(); } // the stack of screens notices by itself
    void LockCameraInput();
    void ReleaseCameraInput();

private:
    Fields Bound() override { return { ACTION(DestroyThis), ACTION(LockCameraInput), ACTION(ReleaseCameraInput) }; }
};
