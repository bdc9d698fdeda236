#pragma once
#include "engine/scene/Component.h"

// A picture that a button in its template removes.
class UI_ViewBeautyShot : public Component {
public:
    void DestroyImage() { Object().Destroy(); }

private:
    Fields Bound() override { return { ACTION(DestroyImage) }; }
};
