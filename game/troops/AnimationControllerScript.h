#pragma once
#include "engine/motion/Animator.h"

// Tells a unit's animator what the unit does.
class AnimationControllerScript : public Component {
public:
    void StartAttackAnim();
    void StartSpecialAttackAnim();
    void StartDeathAnim();
    void StartIdleAnim(); // in the middle of a walk too
    void PauseAnimation() { SetSpeed(0); }
    void UnpauseAnimation() { SetSpeed(1); }
    void BlendWalking(bool startWalking); // in each frame: it gets going in a second and stops in a fifth
    void Show(std::string_view flag, bool value); // of those that also fly: "IDLE", "LAND", "TRANSIT"

    bool m_SkipIntroAnim = false; // it has been there all the while

private:
    Fields Bound() override;
    void OnStart() override;
    void Trigger(std::string_view name);
    void SetSpeed(float speed);

    Ref<Animator> m_Animator;
    float m_MovementAnimBlend = 0; // 1: it walks
};
