#include "game/presentation/Audio_UnitData.h"

COMPONENT(Audio_UnitData);

Fields Audio_UnitData::Bound()
{
    return { OPTIONAL(m_AttackDeath_AudioSource), OPTIONAL(m_AttackDeathVO_AudioSource),
        OPTIONAL(m_IdleMove_AudioSource), OPTIONAL(m_IdleMoveVO_AudioSource), FIELD(Idle), FIELD(IdleVO), FIELD(Move),
        FIELD(MoveVO), FIELD(Attack), FIELD(AttackVO), FIELD(SpecialAttack), FIELD(SpecialAttackVO), FIELD(Death),
        FIELD(DeathVO) };
}

std::vector<Ref<AudioSource>> Audio_UnitData::Sources() const
{
    return { m_AttackDeath_AudioSource, m_AttackDeathVO_AudioSource, m_IdleMove_AudioSource, m_IdleMoveVO_AudioSource };
}

void Audio_UnitData::PlayDeath(const AudioClips& clips)
{
    StopAudioIdleMove();
    StopAudioIdleMoveVO();
    PlaySound(m_AttackDeath_AudioSource, clips);
}

void Audio_UnitData::StopAllAudios()
{
    for (auto& source : Sources())
        StopAudioSource(source);
}

bool Audio_UnitData::IsAnyAudioSourcePlaying() const
{
    auto sources = Sources();
    return std::any_of(sources.begin(), sources.end(), IsAudioSourcePlaying);
}
