#include "game/troops/AI_AirRepulsor.h"
#include "engine/base/Lists.h"
#include "game/troops/AIManager.h"

COMPONENT(AI_AirRepulsor);

void AI_AirRepulsor::OnStart()
{
    AIManager::Instance()->m_Repulsors.push_back(this);
}

void AI_AirRepulsor::OnDestroy()
{
    if (AIManager::HasInstance())
        RemoveFirst(AIManager::Instance()->m_Repulsors, Ref<AI_AirRepulsor>(this));
}

bool AI_AirRepulsor::NeedsToRepulse(const Vector3& position) const
{
    return glm::distance(position, Object().Position()) < m_RepulseRadius;
}

Vector3 AI_AirRepulsor::GetRepulsionVector(const Vector3& position) const
{
    Vector3 way = position - Object().Position();
    float distance = glm::length(way);
    return (distance > 0 ? way / distance : Vector3(0, 1, 0)) * (m_RepulseRadius - distance);
}
