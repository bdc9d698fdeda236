#include "game/troops/AI_GroundPeaceWander.h"

COMPONENT(AI_GroundPeaceWander);

bool AI_GroundPeaceWander::Stop(float seconds)
{
    m_Walk.Pause(seconds);
    return true;
}

void AI_GroundPeaceWander::StopLonger(float seconds)
{
    constexpr float Longest = 20;
    m_Walk.Pause(std::min((m_Walk.m_IsWalking ? 0 : m_Walk.m_StateDurationRemaining) + seconds, Longest));
}
