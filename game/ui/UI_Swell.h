#pragma once
#include "engine/scene/Component.h"

// Lets a button swell gently as long as it can be pressed: the player is meant to.
class UI_Swell : public Component {
    void OnUpdate() override;
    void OnDisable() override;

    float m_Time = 0;
};
