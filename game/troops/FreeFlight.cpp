#include "game/troops/FreeFlight.h"
#include "engine/base/Random.h"
#include "game/troops/AIManager.h"
#include "game/troops/Heading.h"

Fields FreeFlight::Bound()
{
    return { FIELD(m_MinDestinationDistance), FIELD(m_MaxDestinationDistance), FIELD(m_MaxHigherHeight),
        FIELD(m_MaxLowerHeight), FIELD(m_MaxDistanceFromCenter), FIELD(m_DecelerationDistance),
        FIELD(m_IntermediateWaypointDistance) };
}

Vector3 FreeFlight::OutOfRepulsors(Vector3 point)
{
    constexpr int MostTries = 8; // spheres may cover each other
    auto repels = [&](auto& repulsor) { return repulsor->NeedsToRepulse(point); };
    const auto& repulsors = AIManager::Instance()->m_Repulsors;
    for (int i = 0; i < MostTries; ++i) {
        auto found = std::ranges::find_if(repulsors, repels);
        if (found == repulsors.end())
            break;
        point += (*found)->GetRepulsionVector(point) * 1.001f;
    }
    return point;
}

Vector3 FreeFlight::ChooseDestination(const Vector3& from)
{
    float angle = Random::Range(0.0f, 2 * Math::Pi),
          distance = Random::Range(m_MinDestinationDistance, m_MaxDestinationDistance);
    Vector3 way { distance * std::cos(angle), Random::Range(-m_MaxLowerHeight, m_MaxHigherHeight),
        distance * std::sin(angle) };
    bool hasStrayed = glm::length(from) > m_MaxDistanceFromCenter;
    PlanWay(from, OutOfRepulsors(hasStrayed ? way : m_StartPosition + way));
    return m_Destination;
}

void FreeFlight::PlanWay(const Vector3& from, const Vector3& destination)
{
    m_Destination = destination;
    m_IntermediateWaypoints.clear();
    int count = int(glm::distance(from, destination) / m_IntermediateWaypointDistance);
    Vector3 step = Math::Normalize(destination - from) * m_IntermediateWaypointDistance;
    for (int i = 1; i <= count; ++i)
        m_IntermediateWaypoints.push_back(OutOfRepulsors(from + step * float(i)));
}

FreeFlight::Progress FreeFlight::Step(SceneObject& flyer, float seconds, float haste)
{
    constexpr float Arrived = 0.1f, WaypointReached = 1.5f, Slowest = 0.1f, PickUp = 0.25f; // units, seconds
    Vector3 position = flyer.Position(), target = m_Destination;
    float left = glm::distance(position, m_Destination);
    if (left < Arrived) {
        m_GoBackTowardsCenter = false;
        return Progress::Arrived;
    }
    if (!m_IntermediateWaypoints.empty()) {
        target = m_IntermediateWaypoints.front();
        if (glm::distance(position, target) < WaypointReached)
            m_IntermediateWaypoints.erase(m_IntermediateWaypoints.begin());
    }
    if (glm::length(Vector2(position.x, position.z)) > m_MaxDistanceFromCenter && !m_GoBackTowardsCenter) {
        m_GoBackTowardsCenter = true;
        return Progress::Strayed;
    }
    Vector3 way = target - position;
    TurnTowards(flyer, way, seconds);
    // It gathers speed once it faces its goal.
    if (left < m_DecelerationDistance)
        m_CurrentSpeed = Math::Lerp(m_CurrentSpeed, Slowest, seconds * (1 - left / m_DecelerationDistance));
    else if (glm::dot(flyer.Forward(), m_Destination - position) >= 0.9f)
        m_CurrentSpeed = Math::Lerp(m_CurrentSpeed, m_MaxSpeed, 1 - std::exp2(-seconds / PickUp));
    float step = std::min(m_CurrentSpeed * seconds * haste, glm::length(way));
    position += Math::Normalize(way) * step;
    // Between two points of its way it slides along what bulges into it.
    flyer.SetPosition(Math::MoveTowards(position, OutOfRepulsors(position), step));
    return Progress::Flying;
}
