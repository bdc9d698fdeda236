#pragma once
#include "game/core/Singleton.h"

// Makes the calls that are written in the scene once: when it starts, or after a delay.
class RunEvent : public Component {
private:
    Fields Bound() override
    {
        return { FIELD(m_TimeDelay), FIELD(m_UseDelay), FIELD(m_TimeElapsed), FIELD(m_RunEvent) };
    }
    void OnStart() override;
    void OnUpdate() override;
    void Run();

    float m_TimeDelay = 0, m_TimeElapsed = 0;
    bool m_UseDelay = false;
    std::vector<Callback<>> m_RunEvent;
};

// Shows one of several things at each showing: another one by chance.
class RandomizeObjectUnhide : public Component {
private:
    Fields Bound() override { return { FIELD(m_ObjectList) }; }
    void OnEnable() override;
    void OnDisable() override;

    std::vector<Ref<SceneObject>> m_ObjectList;
    Ref<SceneObject> m_SelectedObject;
};

// Makes the effects of fights between towers. Each stands alone in the scene and ends by itself.
class Global_ParticleManager : public Singleton<Global_ParticleManager> {
public:
    Ref<SceneObject> TriggerCannonFireFX(const Vector3& position, const Quaternion& rotation);
    Ref<SceneObject> TriggerCannonDeathFX(const Vector3& position, const Quaternion& rotation);
    Ref<SceneObject> TriggerCannonSmokeFX(const Vector3& position, const Quaternion& rotation);
    Ref<SceneObject> TriggerHitFX(const Vector3& position);
    Ref<SceneObject> TriggerSmallHitFX(const Vector3& position);
    Ref<SceneObject> TriggerCannonTowerHitFX(const Vector3& position);
    Ref<SceneObject> TriggerMachinegunFlashesFX(const Vector3& position);

private:
    Fields Bound() override;
    Ref<SceneObject> Trigger(const Ref<SceneObject>& effect, const Vector3& position, const Quaternion& rotation);

    Ref<SceneObject> m_CannonTowerFireFX, m_CannonTowerDeathFX, m_CannonTowerSmokeFX, m_HitFX, m_SmallHitFX,
        m_CannonTowerHitFX, m_MachinegunFlashesFX;
};
