#include "game/troops/AI_DynamicAirRepulsor.h"
#include "engine/base/Lists.h"
#include "game/troops/AIManager.h"

COMPONENT(AI_DynamicAirRepulsor);

void AI_DynamicAirRepulsor::OnStart()
{
    AIManager::Instance()->m_DynamicAirRepulsors.push_back(this);
}

void AI_DynamicAirRepulsor::OnDestroy()
{
    if (AIManager::HasInstance())
        RemoveFirst(AIManager::Instance()->m_DynamicAirRepulsors, Ref<AI_AirRepulsor>(this));
}
