#include "game/troops/AI_AirRepulsor.h"
#include "game/troops/AIManager.h"

COMPONENT(AI_AirRepulsor);

Repulsor::List& AI_AirRepulsor::Others() const
{
    return AIManager::Instance()->m_Repulsors;
}
