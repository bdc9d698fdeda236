#include "game/troops/AIManager.h"
#include "engine/base/Lists.h"
#include "game/presentation/Camera_Repulsor.h"

COMPONENT(AIManager);

void AIManager::RemoveCameraRepulsor(const Ref<Camera_Repulsor>& camRepulsor)
{
    RemoveFirst(m_CameraRepulsors, camRepulsor);
}
