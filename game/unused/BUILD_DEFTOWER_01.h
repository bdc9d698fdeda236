#pragma once
#include "game/presentation/Audio_UnitData.h"

// Through which the animations of a tower sound, and which takes it away after a while once it is told to.
class BUILD_DEFTOWER_01 : public Component {
public:
    bool m_ToBeDestroyed = false;
    float m_DespawnDuration = 0; // seconds left

private:
    using Unit = Audio_UnitData;

    Fields Bound() override;
    void OnUpdate() override;

    void StartIdleAudio();
    void StartIdleVO() { Speak(&Unit::IdleVO); }
    void StartMoveAudio() { Sound(&Unit::Move); }
    void StartMoveVO() { Speak(&Unit::MoveVO); }
    void StartDeathAudio();
    void StartDeathVO() { Speak(&Unit::DeathVO); }
    void Sound(AudioClips Unit::* clips);
    void Speak(AudioClips Unit::* clips);
};
