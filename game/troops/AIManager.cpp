#include "game/troops/AIManager.h"
#include "game/presentation/Camera_Repulsor.h"

COMPONENT(AIManager);

void AIManager::RemoveCameraRepulsor(const Ref<Camera_Repulsor>& camRepulsor)
{
    if (auto found = std::ranges::find(m_CameraRepulsors, camRepulsor); found != m_CameraRepulsors.end())
        m_CameraRepulsors.erase(found);
}
