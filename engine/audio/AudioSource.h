#pragma once
#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

// Something that sounds. Volume and mute act on all that it plays, its pitch on what Play begins. Its sounds last as
// long without a sound device, on the game's clock.
class AudioSource : public Component {
public:
    ~AudioSource() override;

    void Play(); // m_Clip from its start; cuts only what Play began before
    void PlayLater(float seconds);
    void PlayOnce(const Ref<AudioClip>& clip, float volume = 1); // on top of what it plays, and keeps its pitch of now
    void FadeAway(float seconds = 0.5f); // all that it plays, by itself: something else can begin meanwhile
    void Stop(); // all of it at once, which clicks in the loudspeaker
    bool IsPlaying() const; // also while muted
    float SecondsLeft() const; // until the last of it ends; a loop's round
    std::vector<Ref<AudioClip>> Playing() const; // what is heard now, for tests and displays

    Ref<AudioClip> m_Clip;
    bool m_Loop = false; // m_Clip; what is played once never loops
    float m_Volume = 1; // clamped to 0..1
    float m_Pitch = 1;
    bool m_Mute = false;
    bool m_PlayOnAwake = false;
    std::string m_Group = "Sounds"; // that mixes speak of
    bool m_Positional = false; // heard from its place, when its clip is mono
    float m_NearDistance = 5, m_FarDistance = 60; // full up to the one, silent from the other on

private:
    struct Sound {
        Ref<AudioClip> clip;
        double at = 0; // seconds of the clip; below 0 it has still to begin
        float volume = 1, fade = 0; // the latter a second
        float pitch = 1; // of one that Play didn't begin
        bool own = false; // begun by Play
        int frame = 0; // in which it was begun
        unsigned heard = 0; // of the sound device
    };

    Fields Bound() override;
    void OnEnable() override;
    void OnDisable() override; // silent at once
    void OnAnimate() override;
    void Begin(Sound sound);
    void Hear(Sound& sound); // tells the sound device how it is now
    float PitchOf(const Sound& sound) const { return sound.own ? m_Pitch : sound.pitch; }

    std::vector<Sound> m_Sounds;
};

// Where the player's ears are: on the camera.
class AudioListener : public Component {
private:
    void OnLateUpdate() override;
};
