#pragma once
#include "engine/scene/Component.h"

// The parts of the effect for a new level of the HQ that others switch.
class FX_HQLevelUPData : public Component {
public:
    Fields Bound() override { return { FIELD(m_ArrowUpFX) }; }

    Ref<SceneObject> m_ArrowUpFX;
};
