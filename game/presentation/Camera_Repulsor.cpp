/*
 * Gives the base class AIManager's list of camera repulsors to use.
 */
#include "game/presentation/Camera_Repulsor.h"
#include "game/troops/AIManager.h"

COMPONENT(Camera_Repulsor);

Repulsor::List& Camera_Repulsor::Others() const
{
    return AIManager::Instance()->m_CameraRepulsors;
}
