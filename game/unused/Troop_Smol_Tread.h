#pragma once
#include "engine/motion/Animator.h"
#include "engine/render/Renderer.h"

// Lets the picture on a caterpillar tread run while its troop walks.
class Troop_Smol_Tread : public Component {
private:
    Fields Bound() override { return { FIELD(rend), FIELD(scrollMultiplierU), FIELD(scrollMultiplierV) }; }
    void OnLateUpdate() override;

    Ref<Renderer> rend;
    float scrollMultiplierU = 0, scrollMultiplierV = 0;
};
