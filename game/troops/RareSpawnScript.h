#pragma once
#include "engine/motion/ParticleSystem.h"
#include "engine/ui/Pointer.h"

class ModelMotion;
class Rect;
class UI_SpeechBubbleFloatingTextFX;

// A pirate ship as a target: taps and shots wear it down until it sinks and pays, or its time is up and it escapes.
class RareSpawnScript : public Component, public PointerTarget {
public:
    void TakeDamage(float taps);
    void OnPointerClick(const PointerEvent& event) override;

    float m_TapsRequired = 30; // that sink it
    int m_RewardMultiplier = 150; // taps' worth of Koins

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnDisable() override;
    void HandleRareSpawnEscaped();
    void Sink();
    void ShowLoot(const std::string& koins);
    void LeaveBehind(const Ref<SceneObject>& effect);

    std::vector<Ref<ParticleSystem>> m_TapFX;
    int m_PsysEmissionCount = 4; // of each at a hit
    Ref<SceneObject> m_TapMark; // shows where it was tapped
    Ref<Rect> m_HealthBar; // the fill
    Ref<ModelMotion> m_Body;
    Ref<UI_SpeechBubbleFloatingTextFX> m_FloatingText;
    Ref<SceneObject> m_DeathFX, m_EscapeFX;

    float m_CurrentTapCount = 0;
    bool m_IsDead = false, m_HasEscaped = false;
    int m_CachedTowerDamageBonus = 0; // towers owned when it came
};

// On what is left of a sunk ship: the raid goes on when it has ended.
class RareSpawnDeathFXScript : public Component {
private:
    Fields Bound() override { return { FIELD(m_ParticleSystem) }; }
    void OnUpdate() override;

    Ref<ParticleSystem> m_ParticleSystem;
};
