#include "game/troops/AI_DynamicAirRepulsor.h"
#include "game/troops/AIManager.h"

COMPONENT(AI_DynamicAirRepulsor);

Repulsor::List& AI_DynamicAirRepulsor::Others() const
{
    return AIManager::Instance()->m_DynamicAirRepulsors;
}
