#pragma once
#include "engine/scene/Component.h"

class Animator;

// Gives the animator's parameters "Bool" and "Int" the values of this kind of unit, so that kinds can share a set.
class Animator_Set_Bool_Int : public Component {
public:
    static bool HasParameter(std::string_view paraName, const Animator& animator);

private:
    Fields Bound() override { return { FIELD(m_Bool), FIELD(m_Int) }; }
    void OnEnable() override;

    bool m_Bool = false;
    int m_Int = 0;
};
