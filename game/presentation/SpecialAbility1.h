#pragma once
#include "engine/motion/ModelMotion.h"

// Taps Zim for the player, for as long as it is shown.
class SpecialAbility1 : public Component {
private:
    Fields Bound() override { return { FIELD(m_Zim), FIELD(m_TapPause) }; }
    void OnEnable() override;
    void OnDisable() override;
    Routine TapZim();

    Ref<ModelMotion> m_Zim;
    float m_TapPause = 0.33f; // seconds
};
