/*
 * Pairs each moment in a building's life with a clip list and one of three sources. The methods
 * without arguments play the building's own lists through PlaySound, which logs an empty list;
 * those named PlayAudio take the clips from the caller and pass over an empty list silently. Both
 * ways end in the base, where the controller's verdict on the emitter is applied. A source holds
 * one clip at a time, so sounds that share a source replace each other, while voices, idle sounds
 * and effects can overlap.
 */
#pragma once
#include "game/presentation/Audio_Data.h"

// The sounds of a building that is calm, alert or hit. VO: the voices of those inside.
class Audio_BuildingData : public Audio_Data {
public:
    void PlayCalmIdleSFX() { PlaySound(m_CalmAlert_AudioSource, CalmIdle); }
    void PlayCalmVO() { PlaySound(m_AllVO_AudioSource, CalmVO); }
    void PlayCalmToAlertSFX() { PlaySound(m_CalmToAlert_AudioSource, CalmToAlert); }
    void PlayCalmToAlertVO() { PlaySound(m_AllVO_AudioSource, CalmToAlertVO); }
    void PlayAlertIdleSFX() { PlaySound(m_CalmAlert_AudioSource, AlertIdle); }
    void AlertToCalmSFX() { PlaySound(m_CalmToAlert_AudioSource, AlertToCalm); }
    void PlayAlertToCalmVO() { PlaySound(m_AllVO_AudioSource, AlertToCalmVO); }
    // Destruction, hits, completion and both changes of mood share this source: a hit that begins
    // afterwards puts its clip in the place of this one.
    void PlayDestroySFX() { PlaySound(m_CalmToAlert_AudioSource, Destruction); }
    void PlayDestroyVO() { PlaySound(m_AllVO_AudioSource, DestructionVO); }
    void PlayHitSFX() { PlaySound(m_CalmToAlert_AudioSource, Hit); }
    void PlayHitVO() { PlaySound(m_AllVO_AudioSource, HitVO); }
    void PlayComplete() { PlaySound(m_CalmToAlert_AudioSource, Complete); }

    void PlayAudioCalmToAlert(const AudioClips& clips) { PlayDirectly(m_CalmToAlert_AudioSource, clips); }
    void PlayAudioCalmAlert(const AudioClips& clips) { PlayDirectly(m_CalmAlert_AudioSource, clips); }
    void PlayAudioAllVO(const AudioClips& clips) { PlayDirectly(m_AllVO_AudioSource, clips); }

    // Stopping doesn't depend on m_CanPlayAudio, so an emitter that may not begin a sound can
    // still be silenced.
    void StopAudioCalmToAlert() { StopAudioSource(m_CalmToAlert_AudioSource); }
    void StopAudioCalmAlert() { StopAudioSource(m_CalmAlert_AudioSource); }
    void StopAudioAllVO() { StopAudioSource(m_AllVO_AudioSource); }
    bool IsAudioCalmToAlertPlaying() const { return IsAudioSourcePlaying(m_CalmToAlert_AudioSource); }
    bool IsAudioCalmAlertPlaying() const { return IsAudioSourcePlaying(m_CalmAlert_AudioSource); }
    bool IsAudioAllVOPlaying() const { return IsAudioSourcePlaying(m_AllVO_AudioSource); }

    std::vector<NamedSource> Sources() const override;

    Ref<AudioSource> m_CalmToAlert_AudioSource; // changes and single effects
    Ref<AudioSource> m_CalmAlert_AudioSource; // what is heard all the while
    Ref<AudioSource> m_AllVO_AudioSource;
    AudioClips CalmIdle, CalmVO, CalmToAlert, CalmToAlertVO, AlertIdle, AlertToCalm, AlertToCalmVO, Destruction,
        DestructionVO, Hit, HitVO, Complete;

private:
    Fields Bound() override;
};
