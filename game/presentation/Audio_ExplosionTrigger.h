#pragma once
#include "game/presentation/SoundMusicManager.h"

// An effect that sounds once when it is made.
class Audio_ExplosionTrigger : public Component {
    Fields Bound() override { return { FIELD(audioClips) }; }
    void OnAwake() override;

    Ref<AudioSource> audioSource; // its object's own
    AudioClips audioClips; // one of them is played
};
