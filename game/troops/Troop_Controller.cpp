#include "game/troops/Troop_Controller.h"
#include "engine/render/Renderer.h"
#include "game/troops/DeathAndDamage_UnitData.h"
#include "game/troops/Troop_ShaderController.h"

COMPONENT(Troop_Controller);

namespace {
constexpr float Sinking = 2; // seconds
}

Fields Troop_Controller::FX::Bound()
{
    return { FIELD(m_FX), FIELD(m_Parent), FIELD(m_UnlockFromParent), FIELD(m_OffsetPos), FIELD(m_OffsetRot),
        FIELD(m_EventId) };
}

Fields Troop_Controller::Bound()
{
    return { FIELD(m_initialScale), FIELD(m_AliveFX), FIELD(m_AttackFX), OPTIONAL(m_DeathFX), FIELD(m_IsTower),
        ACTION(StartAliveFX), ACTION(StopAliveFX), ACTION(StartAttackFX), ACTION(StopAbilityFX), ACTION(StoreTargetPos),
        ACTION(KillFX), ACTION(TriggerFadeAway), ACTION(HideVisual), ACTION(KillUnit), ACTION(StartIdleAudio),
        ACTION(StartIdleVO), ACTION(StartMoveAudio), ACTION(StartMoveVO), ACTION(StartAttackAudio),
        ACTION(StartAttackVO), ACTION(StartSpecialAttackAudio), ACTION(StartSpecialAttackVO), ACTION(StartDeathAudio),
        ACTION(StartDeathVO) };
}

// ---- Effects

void Troop_Controller::StartAliveFX()
{
    if (std::exchange(b_Alive, true))
        return;
    for (FX& effect : m_AliveFX)
        Make(effect, effect.m_Parent->Rotation());
}

void Troop_Controller::StopAliveFX()
{
    b_Alive = false;
    for (FX& effect : m_AliveFX)
        if (effect.m_FXInstance)
            effect.m_FXInstance->Destroy();
}

void Troop_Controller::StartAttackFX(int eventId)
{
    for (FX& effect : m_AttackFX)
        if (effect.m_EventId == eventId)
            Make(effect, Object().Rotation());
}

void Troop_Controller::StopAbilityFX(int eventId)
{
    for (FX& effect : m_AttackFX)
        if (effect.m_EventId == eventId && effect.m_FXInstance)
            effect.m_FXInstance->Destroy();
}

void Troop_Controller::Make(FX& effect, const Quaternion& turn)
{
    float size = Object().LocalScale().x / (m_initialScale == 0 ? 1 : m_initialScale);
    auto made = effect.m_FXInstance = Create(effect.m_FX);
    made->SetPosition(effect.m_Parent->Position() + turn * (effect.m_OffsetPos * size));
    made->SetRotation(effect.m_Parent->Rotation() * Math::Euler(effect.m_OffsetRot));
    made->SetLocalScale(made->LocalScale() * size);
    if (!effect.m_UnlockFromParent)
        made->SetParent(effect.m_Parent, true); // whose scale is another
}

void Troop_Controller::KillFX()
{
    if (!m_DeathFX)
        return;
    auto effect = Create(m_DeathFX);
    effect->SetPosition(Object().Position());
    effect->SetRotation(Object().Rotation());
}

// ---- Its end

void Troop_Controller::TriggerFadeAway()
{
    Object().Get<Troop_ShaderController>()->StartFadeAway();
}

void Troop_Controller::HideVisual()
{
    for (auto& renderer : Object().GetAllInChildren<Renderer>())
        renderer->SetEnabled(false);
}

void Troop_Controller::KillUnit()
{
    if (m_IsTower) {
        auto death = Object().GetInParents<DeathAndDamage_UnitData>();
        if (!death)
            return;
        death->TriggerDeathFXAndHideVisual();
    }
    m_ToBeDestroyed = true;
    m_DelayBeforeSinking = 1;
    m_DespawnDuration = Sinking;
}

void Troop_Controller::OnUpdate()
{
    if (!m_ToBeDestroyed)
        return;
    m_DelayBeforeSinking -= Time::Delta();
    if (m_DelayBeforeSinking > 0)
        return;
    constexpr float Gathering = 1.2f; // units a second squared
    m_DespawnDuration -= Time::Delta();
    Vector3 down { 0, -Gathering * (Sinking - m_DespawnDuration) * Time::Delta(), 0 };
    Object().SetPosition(Object().Position() + down);
    if (m_DespawnDuration <= 0)
        (m_IsTower && Object().Parent() ? *Object().Parent() : Object()).Destroy();
}

// ---- Sounds

bool Troop_Controller::Play(void (Unit::*play)(const AudioClips&), AudioClips Unit::* clips)
{
    auto sounds = Object().GetInParents<Audio_UnitData>();
    if (sounds)
        ((*sounds).*play)((*sounds).*clips);
    return bool(sounds);
}

void Troop_Controller::StartSpecialAttackAudio()
{
    if (!Play(&Unit::PlayAttack, &Unit::SpecialAttack))
        Log::Error("StartSpecialAttack: No Audio_unitData detected.");
}
