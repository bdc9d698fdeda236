/*
 * Picks one of three levels of detail from the squared distance to the camera, which spares a
 * square root. Enabling works out the limits and registers with LODManager; ProcessLOD then
 * compares and switches only when the level changes.
 */
#include "game/presentation/LODController.h"
#include "game/presentation/LODManager.h"

COMPONENT(LODController);

void LODController::OnEnable()
{
    // With the default ranges 10 and 4 and a threshold of 0.5 the limits are 100, 100.5, 16 and
    // 16.5. They are worked out only here, so a range changed later has no effect until the next
    // enabling.
    m_SqLowLODThreshold = m_LowLODRange * m_LowLODRange;
    m_SqLowLODExitThreshold = m_SqLowLODThreshold + m_Threshold;
    m_SqMedLODThreshold = m_MedLODRange * m_MedLODRange;
    m_SqMedLODExitThreshold = m_SqMedLODThreshold + m_Threshold;
    LODManager::Tell(&LODManager::RegisterLODController, this);
}

void LODController::OnDisable()
{
    LODManager::Tell(&LODManager::UnregisterLODController, this);
}

void LODController::ProcessLOD(const Vector3& cameraPosition)
{
    Vector3 way = Object().Position() - cameraPosition;
    float distance = glm::dot(way, way);
    bool isFar = distance > m_SqLowLODThreshold, isNear = distance < m_SqMedLODExitThreshold;
    switch (m_State) {
    case LODState::HIGH:
        // Far is tested first, since a far object is beyond the medium limit too.
        if (isFar)
            TriggerLowState();
        else if (distance > m_SqMedLODThreshold)
            TriggerMediumState();
        break;
    case LODState::MED:
        if (isFar)
            TriggerLowState();
        else if (isNear)
            TriggerHighState();
        break;
    case LODState::LOW:
        // Near is tested first: at a squared distance of 9 both tests hold, and the object goes
        // straight to HIGH.
        if (isNear)
            TriggerHighState();
        else if (distance < m_SqLowLODExitThreshold)
            TriggerMediumState();
        break;
    }
}

namespace {
void SetActive(const std::vector<Ref<SceneObject>>& details, bool active)
{
    for (const auto& detail : details)
        if (detail)
            detail->SetActive(active);
}
}

void LODController::TriggerLowState()
{
    SetActive(m_MedLOD, false);
    SetActive(m_LowLOD, false);
    m_State = LODState::LOW;
}

void LODController::TriggerMediumState()
{
    SetActive(m_MedLOD, false);
    SetActive(m_LowLOD, true);
    m_State = LODState::MED;
}

void LODController::TriggerHighState()
{
    SetActive(m_MedLOD, true);
    SetActive(m_LowLOD, true);
    m_State = LODState::HIGH;
}
