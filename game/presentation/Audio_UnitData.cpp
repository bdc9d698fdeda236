/*
 * Binds a unit's four optional sources and its clip lists, and holds the methods that deal with
 * several sources at once.
 */
#include "game/presentation/Audio_UnitData.h"

COMPONENT(Audio_UnitData);

Fields Audio_UnitData::Bound()
{
    return { OPTIONAL(m_AttackDeath_AudioSource), OPTIONAL(m_AttackDeathVO_AudioSource),
        OPTIONAL(m_IdleMove_AudioSource), OPTIONAL(m_IdleMoveVO_AudioSource), FIELD(Idle), FIELD(IdleVO), FIELD(Move),
        FIELD(MoveVO), FIELD(Attack), FIELD(AttackVO), FIELD(SpecialAttack), FIELD(SpecialAttackVO), FIELD(Death),
        FIELD(DeathVO) };
}

std::vector<Audio_Data::NamedSource> Audio_UnitData::Sources() const
{
    return { { "AttackDeath", m_AttackDeath_AudioSource }, { "AttackDeathVO", m_AttackDeathVO_AudioSource },
        { "IdleMove", m_IdleMove_AudioSource }, { "IdleMoveVO", m_IdleMoveVO_AudioSource } };
}

void Audio_UnitData::PlayDeath(const AudioClips& clips)
{
    // The idle sources are stopped before PlaySound and whatever comes of it, so they end even if
    // the death sound is muted or has no clips.
    StopAudioIdleMove();
    StopAudioIdleMoveVO();
    PlaySound(m_AttackDeath_AudioSource, clips);
}

void Audio_UnitData::StopAllAudios()
{
    for (auto& [name, source] : Sources())
        StopAudioSource(source);
}

bool Audio_UnitData::IsAnyAudioSourcePlaying() const
{
    // Names the sources one by one, unlike StopAllAudios: a new source must be added here as well
    // as in Sources.
    return IsAudioAttackDeathPlaying() || IsAudioAttackDeathVOPlaying() || IsAudioIdleMovePlaying()
        || IsAudioIdleMoveVOPlaying();
}
