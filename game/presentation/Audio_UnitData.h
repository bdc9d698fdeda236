/*
 * Plays clips that the caller chooses on one of four sources: effect and voice, each for attack
 * and death and for idling and moving. The methods named PlayAudio accept an empty list silently,
 * while the others log it. Two sounds on the same source replace each other, so a move takes over
 * from idling, but an attack can sound over a move. All of them are subject to m_CanPlayAudio, and
 * the stops are not.
 */
#pragma once
#include "game/presentation/Audio_Data.h"

// The sounds of a troop or tower, each played by whoever moves it. VO: its voice.
class Audio_UnitData : public Audio_Data {
public:
    void PlayIdle(const AudioClips& clips) { PlaySound(m_IdleMove_AudioSource, clips); }
    void PlayIdleVO(const AudioClips& clips) { PlaySound(m_IdleMoveVO_AudioSource, clips); }
    void PlayMove(const AudioClips& clips) { PlaySound(m_IdleMove_AudioSource, clips); }
    void PlayMoveVO(const AudioClips& clips) { PlaySound(m_IdleMoveVO_AudioSource, clips); }
    void PlayAttack(const AudioClips& clips) { PlaySound(m_AttackDeath_AudioSource, clips); }
    void PlayAttackVO(const AudioClips& clips) { PlaySound(m_AttackDeathVO_AudioSource, clips); }
    void PlayDeath(const AudioClips& clips); // also ends its idle sounds: a loop would keep it from leaving
    void PlayDeathVO(const AudioClips& clips) { PlaySound(m_AttackDeathVO_AudioSource, clips); }

    void PlayAudioAttackDeath(const AudioClips& clips) { PlayDirectly(m_AttackDeath_AudioSource, clips); }
    // Does the same as PlayAudioAttackDeath: the clip drawn takes the place of the one that the
    // source had.
    void PlayAudioAttackDeathOneShot(const AudioClips& clips) { PlayDirectly(m_AttackDeath_AudioSource, clips); }
    void PlayAudioAttackDeathVO(const AudioClips& clips) { PlayDirectly(m_AttackDeathVO_AudioSource, clips); }
    void PlayAudioIdleMove(const AudioClips& clips) { PlayDirectly(m_IdleMove_AudioSource, clips); }
    void PlayAudioIdleMoveVO(const AudioClips& clips) { PlayDirectly(m_IdleMoveVO_AudioSource, clips); }

    void StopAudioAttackDeath() { StopAudioSource(m_AttackDeath_AudioSource); }
    void StopAudioAttackDeathVO() { StopAudioSource(m_AttackDeathVO_AudioSource); }
    void StopAudioIdleMove() { StopAudioSource(m_IdleMove_AudioSource); }
    void StopAudioIdleMoveVO() { StopAudioSource(m_IdleMoveVO_AudioSource); }
    void StopAllAudios();

    // A source that the template lacks counts as not playing, here and in the three below.
    bool IsAudioAttackDeathPlaying() const { return IsAudioSourcePlaying(m_AttackDeath_AudioSource); }
    bool IsAudioAttackDeathVOPlaying() const { return IsAudioSourcePlaying(m_AttackDeathVO_AudioSource); }
    bool IsAudioIdleMovePlaying() const { return IsAudioSourcePlaying(m_IdleMove_AudioSource); }
    bool IsAudioIdleMoveVOPlaying() const { return IsAudioSourcePlaying(m_IdleMoveVO_AudioSource); }
    bool IsAnyAudioSourcePlaying() const; // a dying unit stays until then

    // Must name every source: one left out would miss the player's sound setting and
    // StopAllAudios.
    std::vector<NamedSource> Sources() const override;

    Ref<AudioSource> m_AttackDeath_AudioSource, m_AttackDeathVO_AudioSource, m_IdleMove_AudioSource,
        m_IdleMoveVO_AudioSource;
    // No method here picks from these lists. The caller passes one in, so any list can go to any
    // source.
    AudioClips Idle, IdleVO, Move, MoveVO, Attack, AttackVO, SpecialAttack, SpecialAttackVO, Death, DeathVO;

private:
    Fields Bound() override;
};
