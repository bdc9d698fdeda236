#include "engine/audio/AudioSource.h"
#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioMix.h"

COMPONENT(AudioSource);
COMPONENT(AudioListener);

Fields AudioSource::Bound()
{
    return { OPTIONAL(m_Clip), FIELD(m_Loop), FIELD(m_Volume), FIELD(m_Pitch), FIELD(m_Mute), FIELD(m_PlayOnAwake),
        FIELD(m_Group), FIELD(m_Positional), FIELD(m_NearDistance), FIELD(m_FarDistance), ACTION(Play), ACTION(Stop) };
}

AudioSource::~AudioSource()
{
    Stop();
}

void AudioSource::OnEnable()
{
    if (m_PlayOnAwake)
        Play();
    else if (m_Clip)
        AudioDevice::ReadAhead(*m_Clip);
}

void AudioSource::OnDisable()
{
    Stop();
}

void AudioSource::Play()
{
    PlayLater(0);
}

void AudioSource::PlayLater(float seconds)
{
    std::erase_if(m_Sounds, [](Sound& sound) {
        if (sound.own)
            AudioDevice::Stop(sound.heard);
        return sound.own;
    });
    Begin({ .clip = m_Clip, .at = -seconds * m_Pitch, .own = true });
}

void AudioSource::PlayOnce(const Ref<AudioClip>& clip, float volume)
{
    Begin({ .clip = clip, .volume = volume, .pitch = m_Pitch });
}

void AudioSource::Begin(Sound sound)
{
    if (!sound.clip || !IsRunning())
        return;
    sound.frame = Time::Frame();
    Hear(sound);
    m_Sounds.push_back(std::move(sound));
}

void AudioSource::FadeAway(float seconds)
{
    for (Sound& sound : m_Sounds) {
        sound.pitch = PitchOf(sound);
        sound.fade = std::max(sound.fade, sound.volume / std::max(seconds, 0.01f));
        sound.own = false;
    }
}

void AudioSource::Stop()
{
    for (Sound& sound : m_Sounds)
        AudioDevice::Stop(sound.heard);
    m_Sounds.clear();
}

bool AudioSource::IsPlaying() const
{
    return !m_Sounds.empty();
}

float AudioSource::SecondsLeft() const
{
    double left = 0;
    for (const Sound& sound : m_Sounds)
        if (sound.clip)
            left = std::max(left, (sound.clip->Seconds() - sound.at) / PitchOf(sound));
    return float(left);
}

std::vector<Ref<AudioClip>> AudioSource::Playing() const
{
    std::vector<Ref<AudioClip>> clips;
    for (const Sound& sound : m_Sounds)
        clips.push_back(sound.clip);
    return clips;
}

void AudioSource::OnAnimate()
{
    std::erase_if(m_Sounds, [this](Sound& sound) {
        if (sound.frame != Time::Frame())
            sound.at += double(Time::RealDelta()) * PitchOf(sound);
        sound.volume = std::max(sound.volume - sound.fade * Time::RealDelta(), 0.0f);
        double length = sound.clip ? sound.clip->Seconds() : 0;
        if (sound.clip && sound.own && m_Loop && sound.at >= length)
            sound.at = std::fmod(sound.at, length); // the next round
        if (sound.volume == 0 && sound.fade > 0) {
            AudioDevice::Stop(sound.heard);
            return true;
        }
        if (!sound.clip || sound.at >= length) {
            AudioDevice::LetEnd(sound.heard);
            return true;
        }
        Hear(sound);
        return false;
    });
}

void AudioSource::Hear(Sound& sound)
{
    if (sound.at < 0 || !AudioDevice::IsOpen())
        return;
    auto group = AudioMix::Of(m_Group);
    AudioDevice::Hearing hearing { .volume
        = m_Mute ? 0 : Math::Clamp01(m_Volume) * sound.volume * sound.clip->Volume() * group.m_Volume,
        .pitch = PitchOf(sound),
        .brightness = group.m_Brightness,
        .loop = sound.own && m_Loop,
        .positional = m_Positional,
        .position = Object().Position(),
        .nearDistance = m_NearDistance,
        .farDistance = m_FarDistance };
    if (!AudioDevice::Update(sound.heard, hearing))
        sound.heard = AudioDevice::Start(*sound.clip, float(sound.at), hearing);
}

void AudioListener::OnLateUpdate()
{
    AudioDevice::SetListener(Object().WorldMatrix());
}
