#include "game/troops/Repulsor.h"
#include "engine/base/Lists.h"
#include "game/troops/AIManager.h"

void Repulsor::OnStart()
{
    Others().push_back(this);
}

void Repulsor::OnDestroy()
{
    if (AIManager::HasInstance())
        RemoveFirst(Others(), Ref<Repulsor>(this));
}

bool Repulsor::NeedsToRepulse(const Vector3& position) const
{
    return glm::distance(position, Object().Position()) < m_RepulseRadius;
}

Vector3 Repulsor::GetRepulsionVector(const Vector3& position) const
{
    Vector3 way = position - Object().Position();
    float distance = glm::length(way);
    return (distance > 0 ? way / distance : Vector3(0, 1, 0)) * (m_RepulseRadius - distance);
}

Vector3 Repulsor::OutOf(const List& repulsors, Vector3 point, const SceneObject* own)
{
    for (const auto& repulsor : repulsors)
        if (&repulsor->Object() != own && repulsor->IsEnabled() && repulsor->NeedsToRepulse(point))
            point += repulsor->GetRepulsionVector(point);
    return point;
}
