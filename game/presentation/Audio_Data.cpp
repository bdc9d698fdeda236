/*
 * Carries a request for a sound from a unit or building to its source. While enabled, an emitter
 * is registered with Audio_DataController, which measures its distance and sets m_CanPlayAudio.
 * PlaySound and PlayDirectly check source and clips, and Begin then asks that flag before it draws
 * a clip. The player's setting works apart from this, by switching the sources themselves.
 */
#include "game/presentation/Audio_Data.h"
#include "game/core/GlobalEvents/Screens.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/presentation/Audio_DataController.h"

void Audio_Data::OnEnable()
{
    Listen<&Audio_Data::UpdateSwitch>(GlobalEvents::OnAudioSettingsChanged);
    // Must come before registering: the controller files the emitter under this name and looks it
    // up by the same name when it is removed.
    m_typeName = Object().Name();
    RegisterToAudioDataController(true);
}

void Audio_Data::OnDisable()
{
    RegisterToAudioDataController(false);
}

void Audio_Data::RegisterToAudioDataController(bool value)
{
    if (value)
        Audio_DataController::Tell(&Audio_DataController::AddToList, *this);
    else
        Audio_DataController::Tell(&Audio_DataController::RemoveFromList, *this);
}

void Audio_Data::UpdateDistaneFromListener(const SceneObject& listener)
{
    m_DistanceFromCamera = glm::distance(listener.Position(), Object().Position());
}

void Audio_Data::UpdateSwitch()
{
    // Without the preferences, sound counts as on.
    bool isOn = !PlayerPreferenceInterface::HasInstance() || PlayerPreferenceInterface::Instance()->IsSfxOn();
    for (auto& [name, source] : Sources())
        if (source)
            source->SetEnabled(isOn);
}

void Audio_Data::PlaySound(const Ref<AudioSource>& source, const AudioClips& clips)
{
    if (!source)
        Log::Error("{}: Cannot play a sound as there it does not have audio source.", Type().name);
    else if (clips.empty())
        Log::Warning("{}: Cannot play a sound as there is no audio clip set.", Type().name);
    else
        Begin(*source, clips);
}

void Audio_Data::PlayDirectly(const Ref<AudioSource>& source, const AudioClips& clips)
{
    // Tested before the source, so a template with neither clips nor source stays silent in the
    // log.
    if (clips.empty())
        return;
    if (source)
        Begin(*source, clips);
    else
        Log::Warning("{}: Cannot play a sound as there is no audio source component.", Type().name);
}

void Audio_Data::Begin(AudioSource& source, const AudioClips& clips)
{
    // Asked only at the start, and before the clip is changed: an emitter that has lost its turn
    // keeps what it is playing. Both callers have already ruled out an empty list.
    if (!m_CanPlayAudio)
        return;
    source.m_Clip = DrawClip(clips);
    source.Play();
}

void Audio_Data::StopAudioSource(const Ref<AudioSource>& source)
{
    if (source)
        source->Stop();
}
