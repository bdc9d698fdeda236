#pragma once
#include "engine/motion/Tween.h"
#include "game/core/Singleton.h"

class ModelMotion;

// The HQ's head grows with its level.
class HQ_HeadScaleBasedOnLvl : public Component {
private:
    void OnStart() override;
    void UpdateScale();
};

// And rises while the player taps fast.
class HQ_HeadTapMeter : public Component {
private:
    Fields Bound() override { return { FIELD(m_MaxHeight) }; }
    void OnStart() override { m_Rest = Object().LocalPosition(); }
    void OnUpdate() override;

    float m_MaxHeight = 6;
    Vector3 m_Rest { 0 };
};

// The head's liveliness. Until the player wakes him, Zim sleeps.
class HeadController : public Singleton<HeadController> {
public:
    void ActivateAnimators(bool active);
    void LiftLid(bool lift); // high over the pot, or back on it

private:
    Fields Bound() override;
    void RaiseLid(float height);

    Ref<ModelMotion> m_HeadAnimator;
    Ref<SceneObject> m_Eyes, m_Lid, m_Worn;
    std::optional<Tween> m_Lifting;
    float m_LidHeight = 0; // over its place
};
