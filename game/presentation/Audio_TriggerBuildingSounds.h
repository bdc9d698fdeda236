/*
 * Turns actions without arguments into calls that need a source and a clip list. Each method names
 * a PlayAudio method, which settles the source, and the list to draw from; Play brings the two
 * together on the building. Since these are the PlayAudio methods, a building that lacks clips for
 * an action stays silent without a warning.
 */
#pragma once
#include "engine/scene/Component.h"
#include "game/presentation/Audio_BuildingData.h"

// Through which the animations of a building sound. Without sounds on the object nothing happens.
class Audio_TriggerBuildingSounds : public Component {
    using Building = Audio_BuildingData;

    void CalmIdleSFX() { Play(&Building::PlayAudioCalmAlert, &Building::CalmIdle); }
    void CalmIdleVO() { Play(&Building::PlayAudioAllVO, &Building::CalmVO); }
    void CalmToAlertSFX() { Play(&Building::PlayAudioCalmToAlert, &Building::CalmToAlert); }
    void CalmToAlertVO() { Play(&Building::PlayAudioAllVO, &Building::CalmToAlertVO); }
    void AlertIdleSFX() { Play(&Building::PlayAudioCalmAlert, &Building::AlertIdle); }
    void AlertToCalmSFX() { Play(&Building::PlayAudioCalmToAlert, &Building::AlertToCalm); }
    void AlertToCalmVO() { Play(&Building::PlayAudioAllVO, &Building::AlertToCalmVO); }
    void DestroySFX() { Play(&Building::PlayAudioCalmToAlert, &Building::Destruction); }
    void DestroyVO() { Play(&Building::PlayAudioAllVO, &Building::DestructionVO); }
    void HitSFX() { Play(&Building::PlayAudioCalmToAlert, &Building::Hit); }
    void HitVO() { Play(&Building::PlayAudioAllVO, &Building::HitVO); }
    void Complete() { Play(&Building::PlayAudioCalmToAlert, &Building::Complete); }

    // Both arguments are pointers to members, because the building they belong to is known only
    // once Play has found it.
    void Play(void (Building::*play)(const AudioClips&), AudioClips Building::* clips);
    Fields Bound() override;
};
