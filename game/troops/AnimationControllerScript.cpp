#include "game/troops/AnimationControllerScript.h"

COMPONENT(AnimationControllerScript);

Fields AnimationControllerScript::Bound()
{
    return { FIELD(m_SkipIntroAnim), ACTION(StartAttackAnim), ACTION(StartSpecialAttackAnim), ACTION(StartDeathAnim),
        ACTION(PauseAnimation), ACTION(UnpauseAnimation) };
}

void AnimationControllerScript::OnStart()
{
    m_Animator = Object().Get<Animator>();
    if (!m_Animator)
        return;
    m_Animator->SetBool("InGame", true);
    if (m_SkipIntroAnim)
        m_Animator->SetTrigger("SkipInit");
}

void AnimationControllerScript::Trigger(std::string_view name)
{
    if (m_Animator)
        m_Animator->SetTrigger(name);
}

void AnimationControllerScript::SetSpeed(float speed)
{
    if (m_Animator)
        m_Animator->m_Speed = speed;
}

void AnimationControllerScript::StartAttackAnim()
{
    if (m_Animator && !m_Animator->GetBool("IsAttacking"))
        Trigger("Fire");
}
void AnimationControllerScript::StartSpecialAttackAnim()
{
    Trigger("SpecialAbility");
}
void AnimationControllerScript::StartDeathAnim()
{
    Trigger("Die");
}
void AnimationControllerScript::StartIdleAnim()
{
    Trigger("TriggerIdle");
}

void AnimationControllerScript::BlendWalking(bool startWalking)
{
    constexpr float Stopping = 5;
    float step = startWalking ? Time::Delta() : -Stopping * Time::Delta();
    m_MovementAnimBlend = Math::Clamp01(m_MovementAnimBlend + step);
    if (m_Animator)
        m_Animator->SetFloat("Walking", m_MovementAnimBlend);
}

void AnimationControllerScript::Show(std::string_view flag, bool value)
{
    if (m_Animator)
        m_Animator->SetBool(flag, value);
}
