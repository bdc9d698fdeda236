#include "game/unused/SceneHelpers.h"
#include "engine/base/Random.h"

COMPONENT(RunEvent);
COMPONENT(RandomizeObjectUnhide);
COMPONENT(Global_ParticleManager);

void RunEvent::OnStart()
{
    if (!m_UseDelay)
        Run();
}

void RunEvent::OnUpdate()
{
    if (!m_UseDelay)
        return;
    if (m_TimeElapsed > m_TimeDelay)
        Run();
    m_TimeElapsed += Time::Delta(); // the first frame counts for the next one
}

void RunEvent::Run()
{
    Log::Info("Run Event {}: {}", Object().Name(), Time::Delta());
    m_UseDelay = false;
    SetEnabled(false);
    for (auto& call : m_RunEvent)
        call();
}

void RandomizeObjectUnhide::OnEnable()
{
    if (m_ObjectList.empty())
        return;
    m_SelectedObject = m_ObjectList[size_t(Random::Range(0, int(m_ObjectList.size())))];
    m_SelectedObject->SetActive(true);
}

void RandomizeObjectUnhide::OnDisable()
{
    for (auto& object : m_ObjectList)
        object->SetActive(false);
}

Fields Global_ParticleManager::Bound()
{
    return { OPTIONAL(m_CannonTowerFireFX), OPTIONAL(m_CannonTowerDeathFX), OPTIONAL(m_CannonTowerSmokeFX),
        OPTIONAL(m_HitFX), OPTIONAL(m_SmallHitFX), OPTIONAL(m_CannonTowerHitFX), OPTIONAL(m_MachinegunFlashesFX) };
}

Ref<SceneObject> Global_ParticleManager::Trigger(
    const Ref<SceneObject>& effect, const Vector3& position, const Quaternion& rotation)
{
    if (!effect)
        return nullptr;
    auto made = Create(effect);
    made->SetPosition(position);
    made->SetRotation(rotation);
    return made;
}

Ref<SceneObject> Global_ParticleManager::TriggerCannonFireFX(const Vector3& position, const Quaternion& rotation)
{
    return Trigger(m_CannonTowerFireFX, position, rotation);
}
Ref<SceneObject> Global_ParticleManager::TriggerCannonDeathFX(const Vector3& position, const Quaternion& rotation)
{
    return Trigger(m_CannonTowerDeathFX, position, rotation);
}
Ref<SceneObject> Global_ParticleManager::TriggerCannonSmokeFX(const Vector3& position, const Quaternion& rotation)
{
    return Trigger(m_CannonTowerSmokeFX, position, rotation);
}
Ref<SceneObject> Global_ParticleManager::TriggerHitFX(const Vector3& position)
{
    return Trigger(m_HitFX, position, glm::identity<Quaternion>());
}
Ref<SceneObject> Global_ParticleManager::TriggerSmallHitFX(const Vector3& position)
{
    return Trigger(m_SmallHitFX, position, glm::identity<Quaternion>());
}
Ref<SceneObject> Global_ParticleManager::TriggerCannonTowerHitFX(const Vector3& position)
{
    return Trigger(m_CannonTowerHitFX, position, glm::identity<Quaternion>());
}
Ref<SceneObject> Global_ParticleManager::TriggerMachinegunFlashesFX(const Vector3& position)
{
    return Trigger(m_MachinegunFlashesFX, position, glm::identity<Quaternion>());
}
