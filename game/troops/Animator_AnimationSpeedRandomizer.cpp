#include "game/troops/Animator_AnimationSpeedRandomizer.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Random.h"

COMPONENT(Animator_AnimationSpeedRandomizer);

void Animator_AnimationSpeedRandomizer::OnStateEntered(Animator& animator)
{
    animator.m_Speed = Random::Range(0.9f, 1.1f);
    for (auto& source : animator.Object().GetAllInChildren<AudioSource>())
        source->m_Pitch = animator.m_Speed;
}
