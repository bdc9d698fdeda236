#include "game/presentation/SoundMusicManager.h"
#include "engine/motion/Tween.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/GlobalEvents/Loading.h"
#include "game/core/GlobalEvents/Screens.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/presentation/ZimzimCameraManager.h"

COMPONENT(SoundMusicManager);

Ref<AudioClip> DrawClip(const AudioClips& clips)
{
    return clips.empty() ? nullptr : clips[::Random::Range(0, int(clips.size()))];
}

Fields SoundMusicManager::Bound()
{
    return { FIELD(m_BGM), FIELD(m_BGM2), FIELD(m_Ambience), FIELD(m_Ambience2), FIELD(m_UI), FIELD(m_Prestige),
        FIELD(m_TroopSpecialSounds), FIELD(m_Ability1AudioSource), FIELD(m_Ability2AudioSource),
        FIELD(m_Ability3AudioSource), FIELD(m_RareEventAudioSource), FIELD(UIClick), FIELD(UIBack), FIELD(UIPopup),
        FIELD(UISelect), FIELD(UIHighlight), FIELD(UIZoom), FIELD(UICameraReset), FIELD(UIUnlockFeedback),
        FIELD(UIUnlockFeedbackComplete), FIELD(UIHqLevelUp), FIELD(UIFacilityLevelUp), FIELD(UISpawnFacility),
        FIELD(UISpawnTroop), FIELD(UISpawnBuilding), FIELD(UIChangeSkin), FIELD(UIActivateSpecialAbility),
        FIELD(UISpecialAbility1), FIELD(UISpecialAbility2), FIELD(UIPrestigeSfx), FIELD(UIPrestigeBgm),
        FIELD(UICoinCollect), FIELD(CannonBlast), FIELD(Explosion), FIELD(Zap), FIELD(Sonar), FIELD(RareSpawnSword),
        FIELD(RareSpawnZoom), FIELD(RareEventStart), FIELD(AMBWind), FIELD(AMBForest), FIELD(UISlideSmall),
        FIELD(UICoinHarvest), FIELD(SmolInteract), FIELD(PlemInteract), FIELD(TeckInteract), FIELD(BGMChill),
        FIELD(BGMExploration), FIELD(BGMSilence), FIELD(m_MusicAudioSources), FIELD(m_UIFXAudioSources),
        FIELD(normalSnapshot), FIELD(ability3), FIELD(rareEventSnapshot), OPTIONAL(garrisonChillSnapshot),
        OPTIONAL(garrisonZoomSnapshot), OPTIONAL(garrisonAmbienceBoostSnapshot), OPTIONAL(garrisonFocusSnapshot),
        FIELD(speedThresholds), FIELD(m_PieceSeconds) };
}

// ---- Life

void SoundMusicManager::OnEnable()
{
    Singleton::OnEnable();
    Listen<&SoundMusicManager::FadeOutAmbience>(GlobalEvents::OnChangeSceneTransition);
    Listen<&SoundMusicManager::ChangeBackgroundMusic>(GlobalEvents::OnChangeSceneTransition);
    Listen<&SoundMusicManager::FadeInAmbience>(GlobalEvents::OnLoadSceneDataComplete);
    Listen<&SoundMusicManager::FadeInMusic>(GlobalEvents::OnLoadSceneDataComplete);
}

void SoundMusicManager::OnStart()
{
    normalSnapshot->FadeIn(0); // whatever the game was restarted from
    UpdateSoundSettings();
    UpdateMusicSettings();
    StartBackgroundMusic();
    if (m_PieceSeconds > 0)
        Start(ChangePieces());
}

void SoundMusicManager::OnUpdate()
{
    ModulateAmbience();
    ModulateMusic(m_Music1, m_BGM);
    ModulateMusic(m_Music2, m_BGM2);
    timeBetweenHarvest += Time::Delta();
}

void SoundMusicManager::UpdateSoundSettings()
{
    bool mute = !PlayerPreferenceInterface::Instance()->IsSfxOn();
    for (auto& source : m_UIFXAudioSources)
        source->m_Mute = mute;
    m_Ability1AudioSource->m_Mute = m_Ability2AudioSource->m_Mute = mute;
    GlobalEvents::SendAudioSettingsChanged(); // the island's units follow it
}

void SoundMusicManager::UpdateMusicSettings()
{
    bool mute = !PlayerPreferenceInterface::Instance()->IsMusicOn();
    for (auto& source : m_MusicAudioSources)
        source->m_Mute = mute;
    m_RareEventAudioSource->m_Mute = m_Ability3AudioSource->m_Mute = mute;
}

// ---- How all of them play

void SoundMusicManager::PlaySingleAudio(const Ref<AudioClip>& clip, const Ref<AudioSource>& source, float volume)
{
    if (!clip)
        Log::Error("SoundMusicManager: Cannot play a sound as there is no audio clip set.");
    else if (source && !(source->m_Mute && source->IsPlaying())) // else sounds would pile up unheard
        source->PlayOnce(clip, volume);
}

void SoundMusicManager::PlayAudio(const AudioClips& clips, const Ref<AudioSource>& source)
{
    PlaySingleAudioDelayed(DrawClip(clips), source, 0);
}

void SoundMusicManager::PlaySingleAudioDelayed(
    const Ref<AudioClip>& clip, const Ref<AudioSource>& source, float delayedTime)
{
    if (!clip) {
        Log::Error("SoundMusicManager: Cannot play a sound as there is no audio clip set.");
    } else if (source) {
        source->m_Clip = clip;
        source->PlayLater(delayedTime);
    }
}

void SoundMusicManager::PlayOnUI(const Ref<AudioClip>& clip, float lowestPitch, float highestPitch, float volume)
{
    m_UI->m_Pitch = ::Random::Range(lowestPitch, highestPitch);
    PlaySingleAudio(clip, m_UI, volume);
}

// ---- Buying and growing

void SoundMusicManager::PlayLevelUp(const Ref<AudioClip>& clip, bool& isFirst, int& lastFrame)
{
    constexpr int SoonAfter = 150; // frames
    bool climbs = !std::exchange(isFirst, false) && Time::Frame() - lastFrame <= SoonAfter;
    m_UI->m_Pitch = climbs ? std::min(m_UI->m_Pitch + 0.05f, 2.0f) : 1;
    PlaySingleAudio(clip, m_UI);
    lastFrame = Time::Frame();
}

void SoundMusicManager::PlayUICoinCollect()
{
    m_TroopSpecialSounds->m_Pitch = ::Random::Range(1.0f, 1.5f);
    PlaySingleAudio(UICoinCollect, m_TroopSpecialSounds);
}

void SoundMusicManager::PlayUICoinHarvest()
{
    constexpr int Kept = 4;
    if (timeBetweenList.size() < Kept) {
        timeBetweenList.push_back(timeBetweenHarvest);
    } else {
        timeBetweenList[counter] = timeBetweenHarvest;
        counter = (counter + 1) % Kept;
    }
    float average = getAverageTimeForHarvest();
    int clip = returnZimzimCounter(average);
    Log::Info("Average Speed :  {}", average);
    Log::Info("clip no: {}", clip);
    PlaySingleAudio(clip < int(UICoinHarvest.size()) ? UICoinHarvest[clip] : nullptr, m_TroopSpecialSounds);
    PlayUICoinCollect();
    timeBetweenHarvest = 0;
}

float SoundMusicManager::getAverageTimeForHarvest() const
{
    float sum = 0;
    for (float time : timeBetweenList)
        sum += time;
    return timeBetweenList.empty() ? 0 : sum / float(timeBetweenList.size());
}

int SoundMusicManager::returnZimzimCounter(float averageSpeed) const
{
    constexpr int Bands = 6;
    for (int band = 0; band < std::min(Bands, int(speedThresholds.size())); ++band)
        if (averageSpeed <= speedThresholds[band])
            return averageSpeed < speedThresholds[band] ? Bands - band : 0; // a threshold itself belongs to no band
    return 0;
}

// ---- Loops that change the whole mix

void SoundMusicManager::PlayUISpecialAbility1()
{
    m_Ability1AudioSource->Stop();
    m_Ability1Playing = true;
    PlayOnUI(UISpecialAbility1);
    CallLater<&SoundMusicManager::PlaySpecialAbility1Loop>(3);
}
void SoundMusicManager::PlaySpecialAbility1Loop()
{
    m_Ability1AudioSource->m_Volume = 1;
    m_Ability1AudioSource->Play();
}

void SoundMusicManager::FadeOutAbility1()
{
    m_Ability1Playing = false;
    if (!m_Ability3Playing)
        normalSnapshot->FadeIn(5); // a raid that still goes on loses its mix
    Tween::Field(&m_Ability1AudioSource->Object(), "AudioSource.m_Volume", 0, 5); // no mix is its own
    CallLater<&SoundMusicManager::KillAbility1Loop>(5);
}

void SoundMusicManager::PlayUISpecialAbility3()
{
    ability3->FadeIn(0);
    m_Ability3Playing = true;
    m_Ability3AudioSource->m_Volume = 0.25f;
    m_Ability3AudioSource->Play();
}
void SoundMusicManager::FadeOutAbility3()
{
    m_Ability3Playing = false;
    if (!m_Ability1Playing)
        normalSnapshot->FadeIn(20);
    CallLater<&SoundMusicManager::KillAbility3Loop>(20);
}
void SoundMusicManager::KillAbility3Loop()
{
    if (!m_Ability3Playing) // it may have begun anew, and there is no other music in its mix
        m_Ability3AudioSource->Stop();
}

void SoundMusicManager::PlayRareEventBGM()
{
    if (!m_Ability3Playing)
        rareEventSnapshot->FadeIn(0);
    m_RareEventAudioSource->m_Volume = 1;
    m_RareEventAudioSource->Play();
}
void SoundMusicManager::FadeOutRareEvent()
{
    if (!m_Ability1Playing && !m_Ability3Playing)
        normalSnapshot->FadeIn(2);
    CallLater<&SoundMusicManager::KillRareEventLoop>(2);
}

// ---- Music

void SoundMusicManager::StartBackgroundMusic()
{
    m_BGM->m_Loop = true;
    PlayBGMChill();
}

void SoundMusicManager::ChangeBackgroundMusic()
{
    StartBackgroundMusic();
    PlayBGMSilence();
}

Routine SoundMusicManager::ChangePieces()
{
    while (true) {
        co_await Seconds(m_PieceSeconds);
        if (m_Music1.state != BGMState::PLAYING)
            continue; // something else has the word
        m_BGM->FadeAway(3);
        PlaySingleAudioDelayed(DrawClip(CheckCurrentClip(m_BGM, BGMChill) ? BGMExploration : BGMChill), m_BGM, 1);
    }
}

SoundMusicManager::Music* SoundMusicManager::MusicOf(const Ref<AudioSource>& source)
{
    return source && source == m_BGM ? &m_Music1 : source && source == m_BGM2 ? &m_Music2 : nullptr;
}

void SoundMusicManager::QueueMusicChange(const AudioClips& clips, const Ref<AudioSource>& source)
{
    Music* music = MusicOf(source);
    auto clip = DrawClip(clips);
    if (!music || (clip && clip == source->m_Clip))
        return;
    music->next = clip;
    music->state = BGMState::FADEOUT;
}

void SoundMusicManager::FadeInMusic()
{
    FadeIn(m_Music1, m_BGM);
    FadeIn(m_Music2, m_BGM2);
}

void SoundMusicManager::FadeIn(Music& music, const Ref<AudioSource>& source)
{
    if (music.state != BGMState::IDLE && music.state != BGMState::FADEOUT)
        return;
    bool changes = music.next && music.next != source->m_Clip;
    if (changes)
        source->m_Clip = music.next;
    if (changes || !source->IsPlaying()) // it may have been stopped meanwhile
        source->Play();
    music.next = nullptr;
    music.state = BGMState::FADEIN;
}

void SoundMusicManager::ModulateMusic(Music& music, const Ref<AudioSource>& source)
{
    float step = 2 * Time::Delta();
    if (music.state == BGMState::FADEOUT) {
        music.volume = Math::Lerp(music.volume, 0.0f, step);
        if (music.volume <= 0.01f) {
            music.state = BGMState::IDLE;
            music.volume = 0;
        }
    } else if (music.state == BGMState::FADEIN) {
        music.volume = Math::Lerp(music.volume, 1.0f, step);
        if (music.volume >= 0.99f) {
            music.state = BGMState::PLAYING;
            music.volume = 1;
        }
    }
    source->m_Volume = music.volume;
}

void SoundMusicManager::StartBGM(const AudioClips& clips, const Ref<AudioSource>& source)
{
    Music* music = MusicOf(source);
    auto clip = DrawClip(clips);
    if (!music || (clip && clip == source->m_Clip))
        return;
    music->state = BGMState::FADEIN;
    if (clip)
        PlaySingleAudioDelayed(clip, source, 0);
    else
        music->next = nullptr;
}

void SoundMusicManager::StartBGMOnce(const AudioClips& clips, const Ref<AudioSource>& source)
{
    Music* music = MusicOf(source);
    if (!music)
        return;
    music->state = BGMState::FADEIN;
    if (auto clip = DrawClip(clips)) {
        source->Stop();
        source->PlayOnce(clip);
    } else {
        music->next = nullptr;
    }
}

bool SoundMusicManager::CheckCurrentClip(const Ref<AudioSource>& source, const AudioClips& clips) const
{
    return source && source->m_Clip && std::find(clips.begin(), clips.end(), source->m_Clip) != clips.end();
}

void SoundMusicManager::PlayPrestigeBgm()
{
    m_BGM->FadeAway();
    m_BGM->m_Loop = false;
    m_BGM->m_Clip = nullptr;
    m_Music1.state = BGMState::IDLE;
    PlaySingleAudioDelayed(UIPrestigeBgm, m_Prestige, 0);
}

// ---- Ambience

void SoundMusicManager::FadeInAmbience()
{
    m_TargetAmbienceVolumeModifier = 1;
    if (auto scene = World::The().ActiveScene(); scene && scene->Name() == "PlayerGarrisonScene")
        TriggerGarrisonChillout();
}

void SoundMusicManager::ModulateAmbience()
{
    float& level = m_CurrentAmbienceVolumeModifier;
    level = Math::Lerp(level, m_TargetAmbienceVolumeModifier, Time::Delta());
    constexpr float Passing = 2.2f; // seconds: each round fades away below the next one
    if (m_Ambience->SecondsLeft() < Passing)
        PlayAMBWind();
    if (m_Ambience2->SecondsLeft() < Passing)
        PlayAMBForest();
    float zoom = ZimzimCameraManager::HasInstance() ? ZimzimCameraManager::Instance()->m_CurrentCameraZoomValue : 0;
    m_Ambience->m_Volume = Math::Clamp01(zoom * level);
    m_Ambience2->m_Volume = Math::Clamp01((1 - zoom) * level);
}

void SoundMusicManager::FadeGarrisonMix(const Ref<AudioMix>& mix)
{
    if (mix)
        mix->FadeIn(1);
}

// ---- Silence

void SoundMusicManager::KillAudioUI()
{
    m_UI->FadeAway();
    m_Prestige->FadeAway();
}
void SoundMusicManager::KillAudioBGM()
{
    m_BGM->Stop();
    m_BGM2->Stop();
    m_Music1.state = m_Music2.state = BGMState::FADEOUT;
}
void SoundMusicManager::KillAudioAmbience()
{
    m_Ambience->Stop();
    m_Ambience2->Stop();
}
void SoundMusicManager::KillAllAudio()
{
    KillAudioUI();
    KillAudioAmbience();
    m_BGM->Stop();
    m_BGM2->Stop();
}
