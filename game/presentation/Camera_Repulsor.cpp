#include "game/presentation/Camera_Repulsor.h"
#include "game/troops/AIManager.h"

COMPONENT(Camera_Repulsor);

void Camera_Repulsor::OnStart()
{
    AIManager::Instance()->AddCameraRepulsor(this);
}

void Camera_Repulsor::OnDestroy()
{
    if (AIManager::HasInstance())
        AIManager::Instance()->RemoveCameraRepulsor(this);
}

bool Camera_Repulsor::NeedsToRepulse(const Vector3& position) const
{
    Vector3 way = position - Object().Position();
    return glm::dot(way, way) < m_RepulseRadius * m_RepulseRadius;
}

Vector3 Camera_Repulsor::GetRepulsionVector(const Vector3& position) const
{
    Vector3 way = position - Object().Position();
    return Math::Normalize(way) * (m_RepulseRadius - glm::length(way));
}
