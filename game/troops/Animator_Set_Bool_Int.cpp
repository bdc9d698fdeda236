#include "game/troops/Animator_Set_Bool_Int.h"
#include "engine/motion/Animator.h"

COMPONENT(Animator_Set_Bool_Int);

void Animator_Set_Bool_Int::OnEnable()
{
    auto animator = Object().Get<Animator>();
    if (!animator)
        return;
    animator->SetBool("Bool", m_Bool);
    animator->SetInteger("Int", m_Int);
}
