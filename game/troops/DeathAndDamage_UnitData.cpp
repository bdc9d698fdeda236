#include "game/troops/DeathAndDamage_UnitData.h"
#include "engine/base/Random.h"
#include "engine/render/Renderer.h"
#include "game/presentation/Audio_UnitData.h"

COMPONENT(DeathAndDamage_UnitData);

Fields DeathAndDamage_UnitData::Bound()
{
    return { FIELD(m_FeedbackType), OPTIONAL(m_UniqueHitFX), OPTIONAL(m_DeathFX), FIELD(m_DeathFXOffsets),
        FIELD(m_SearchForChildRenderer), FIELD(m_RandomYRotation), ACTION(TriggerDeathFeedback) };
}

void DeathAndDamage_UnitData::TriggerDeathFeedback()
{
    switch (m_FeedbackType) {
    case DeathFeedback::NONE:
        break;
    case DeathFeedback::FX_AND_DESPAWN:
        PlayDeathFX();
        [[fallthrough]];
    case DeathFeedback::DESPAWN:
        Object().Destroy();
        break;
    case DeathFeedback::HIDE_VISUAL_PLAY_FX_SOUND_AND_DESPAWN:
        PlayDeathFX();
        PlayDeathSound();
        HideVisual();
        m_DeathProcessStarted = true;
        break;
    }
}

void DeathAndDamage_UnitData::TriggerDeathFXAndHideVisual()
{
    PlayDeathFX();
    HideVisual();
}

void DeathAndDamage_UnitData::OnUpdate()
{
    if (!m_DeathProcessStarted)
        return;
    auto sounds = Object().Get<Audio_UnitData>();
    if (!sounds || !sounds->IsAnyAudioSourcePlaying())
        Object().Destroy();
}

void DeathAndDamage_UnitData::PlayDeathFX()
{
    Vector3 place = Object().Position() + Object().Rotation() * m_DeathFXOffsets;
    if (m_DeathFX) {
        auto effect = Create(m_DeathFX);
        effect->SetPosition(place);
        float turn = m_RandomYRotation ? float(Random::Range(0, 360)) : 0;
        effect->SetRotation(Object().Rotation() * Math::Euler(0, turn, 0));
    }
    if (m_UniqueHitFX)
        Create(m_UniqueHitFX)->SetPosition(place);
}

void DeathAndDamage_UnitData::PlayDeathSound()
{
    if (auto sounds = Object().Get<Audio_UnitData>())
        sounds->PlayAudioAttackDeath(sounds->Death);
}

void DeathAndDamage_UnitData::HideVisual()
{
    if (m_SearchForChildRenderer)
        for (auto& renderer : Object().GetAllInChildren<Renderer>())
            renderer->SetEnabled(false);
    else if (auto renderer = Object().Get<Renderer>())
        renderer->SetEnabled(false);
}
