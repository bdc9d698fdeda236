#pragma once
#include "engine/motion/Animator.h"

// Draws a number whenever its state is entered, so that what follows differs.
class Animator_RandomNumber : public StateBehaviour {
public:
    void OnStateEntered(Animator& animator) override;
};
