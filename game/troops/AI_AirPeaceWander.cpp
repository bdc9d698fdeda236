#include "game/troops/AI_AirPeaceWander.h"
#include "game/troops/Heading.h"
#include "game/troops/Troop_DataScript.h"

COMPONENT(AI_AirPeaceWander);

namespace {
constexpr float ShortestRest = 2, LongestRest = 5; // seconds
}

Fields AI_AirPeaceWander::Bound()
{
    return AI_PeaceWander::Bound()
        + Fields { FIELD(m_Flight), FIELD(m_MinPatrolDistance), FIELD(m_MaxPatrolDistance), FIELD(m_MinPatrolHeight),
              FIELD(m_MaxPatrolHeight) };
}

void AI_AirPeaceWander::OnStart()
{
    AI_PeaceWander::OnStart();
    m_PatrolMainIsland = Object().Get<Troop_DataScript>()->m_PatrolMainIsland;
    if (!m_PatrolMainIsland)
        return Hover(Random::Range(ShortestRest, LongestRest));
    m_Flight.m_MaxSpeed *= Random::Range(0.5f, 1.0f);
    m_PatrolClockwise = Random::Range(0, 2) == 1;
    m_PatrolDestinationAngle = HeadingOf(Object().Position());
    ChoosePatrolPoint();
}

void AI_AirPeaceWander::Move(float seconds)
{
    if (m_PatrolMainIsland)
        return Patrol(seconds);
    if (m_IsFlying) {
        if (m_Flight.Step(Object(), seconds, TapSpeedFactor()) != FreeFlight::Progress::Flying)
            Hover(Random::Range(ShortestRest, LongestRest));
        return;
    }
    m_IdleDurationRemaining -= seconds;
    if (m_IdleDurationRemaining > 0)
        return;
    m_IsFlying = true;
    m_Flight.ChooseDestination(Object().Position());
}

void AI_AirPeaceWander::Hover(float seconds)
{
    m_IsFlying = false;
    m_IdleDurationRemaining = seconds;
    m_Flight.StartFrom(Object().Position());
}

bool AI_AirPeaceWander::Stop(float seconds)
{
    if (!m_PatrolMainIsland)
        Hover(seconds);
    return !m_PatrolMainIsland;
}

// ---- Round the island

void AI_AirPeaceWander::ChoosePatrolPoint()
{
    constexpr float Step = Math::Pi / 4;
    m_PatrolDestinationAngle += m_PatrolClockwise ? Step : -Step;
    float distance = Random::Range(m_MinPatrolDistance, m_MaxPatrolDistance);
    m_PatrolDestination = { distance * std::sin(m_PatrolDestinationAngle),
        Random::Range(m_MinPatrolHeight, m_MaxPatrolHeight), distance * std::cos(m_PatrolDestinationAngle) };
}

void AI_AirPeaceWander::Patrol(float seconds)
{
    constexpr float Near = Math::Pi / 18, Climb = 5, Bend = 5; // radians, seconds, radius of its narrowest turn
    Vector3 position = Object().Position();
    if (std::abs(std::remainder(HeadingOf(m_PatrolDestination) - HeadingOf(position), 2 * Math::Pi)) <= Near)
        ChoosePatrolPoint();
    TurnTowards(Object(), m_PatrolDestination - position, m_Flight.m_MaxSpeed / Bend * seconds);
    position += Object().Forward() * (seconds * m_Flight.m_MaxSpeed);
    position.y = Math::Lerp(position.y, m_PatrolDestination.y, seconds / Climb);
    Object().SetPosition(position);
}
