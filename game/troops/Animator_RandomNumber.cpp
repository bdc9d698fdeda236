#include "game/troops/Animator_RandomNumber.h"
#include "engine/base/Random.h"

COMPONENT(Animator_RandomNumber);

void Animator_RandomNumber::OnStateEntered(Animator& animator)
{
    animator.SetInteger("RandomNumber", Random::Range(0, std::max(animator.GetInteger("MaxRandNumber"), 1)));
}
