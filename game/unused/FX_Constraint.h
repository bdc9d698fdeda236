#pragma once
#include "engine/scene/Component.h"

// Keeps an effect where something else is, turned as it is, without belonging to it.
class FX_Constraint : public Component {
private:
    Fields Bound() override { return { FIELD(m_Parent) }; }
    void OnUpdate() override;

    Ref<SceneObject> m_Parent;
};
