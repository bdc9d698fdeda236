#pragma once
#include "engine/scene/Component.h"

enum class DeathFeedback { NONE, DESPAWN, FX_AND_DESPAWN, HIDE_VISUAL_PLAY_FX_SOUND_AND_DESPAWN };

// How a unit ends: with an effect, with its last sound, or without any fuss.
class DeathAndDamage_UnitData : public Component {
public:
    void TriggerDeathFeedback();
    void TriggerDeathFXAndHideVisual();
    void PlayDeathFX();

    DeathFeedback m_FeedbackType = DeathFeedback::NONE;
    bool m_SearchForChildRenderer = false; // all that it shows is hidden, not only its own

private:
    Fields Bound() override;
    void OnUpdate() override;
    void PlayDeathSound();
    void HideVisual();

    Ref<SceneObject> m_UniqueHitFX, m_DeathFX;
    Vector3 m_DeathFXOffsets { 0 }; // in the unit's frame
    bool m_RandomYRotation = true; // of the effect
    bool m_DeathProcessStarted = false; // it waits for its sounds
};
