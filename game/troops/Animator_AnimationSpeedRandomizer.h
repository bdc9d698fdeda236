#pragma once
#include "engine/motion/Animator.h"

// Plays a state a little faster or slower each time, with its sounds, so that many of a kind don't move as one.
class Animator_AnimationSpeedRandomizer : public StateBehaviour {
public:
    void OnStateEntered(Animator& animator) override;
    void OnStateLeft(Animator& animator) override { animator.m_Speed = 1; }
};
