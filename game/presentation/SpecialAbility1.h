#pragma once
#include "engine/motion/ModelMotion.h"

// Taps Zim for the player and hides itself after a while; the boost goes on without it.
class SpecialAbility1 : public Component {
private:
    Fields Bound() override { return { FIELD(m_Zim), FIELD(m_TapPause), FIELD(m_DestroyDelay) }; }
    void OnEnable() override;
    void OnDisable() override;
    Routine TapZim();

    Ref<ModelMotion> m_Zim;
    float m_TapPause = 0.33f, m_DestroyDelay = 21; // seconds
};
