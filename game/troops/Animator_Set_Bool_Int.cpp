#include "game/troops/Animator_Set_Bool_Int.h"
#include "engine/motion/Animator.h"

COMPONENT(Animator_Set_Bool_Int);

void Animator_Set_Bool_Int::OnEnable()
{
    auto animator = Object().Get<Animator>();
    if (!animator)
        return;
    if (HasParameter("Bool", *animator))
        animator->SetBool("Bool", m_Bool);
    if (HasParameter("Int", *animator))
        animator->SetInteger("Int", m_Int);
}

bool Animator_Set_Bool_Int::HasParameter(std::string_view paraName, const Animator& animator)
{
    return animator.HasParameter(paraName);
}
