#pragma once
#include "game/presentation/SoundMusicManager.h"

// Base of what sounds from its place on the island. Of many of one kind only the nearest few may begin a sound:
// Audio_DataController decides which.
class Audio_Data : public Component {
public:
    void RegisterToAudioDataController(bool value);
    void UpdateDistaneFromListener(const SceneObject& listener);

    struct NamedSource {
        std::string_view name;
        Ref<AudioSource> source; // may be missing
    };
    virtual std::vector<NamedSource> Sources() const = 0;

    float m_DistanceFromCamera = 0; // to the controller's object
    bool m_CanPlayAudio = true;
    std::string m_typeName; // that of the template

protected:
    void OnEnable() override;
    void OnStart() override { UpdateSwitch(); }
    void OnDisable() override;

    // Says what is missing.
    void PlaySound(const Ref<AudioSource>& source, const AudioClips& clips);
    // The same for callers that don't know whether the template has such clips.
    void PlayDirectly(const Ref<AudioSource>& source, const AudioClips& clips);
    static void StopAudioSource(const Ref<AudioSource>& source);
    static bool IsAudioSourcePlaying(const Ref<AudioSource>& source) { return source && source->IsPlaying(); }

private:
    void Begin(AudioSource& source, const AudioClips& clips);
    void UpdateSwitch(); // the player's: a disabled source plays nothing
};
