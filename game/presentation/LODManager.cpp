#include "game/presentation/LODManager.h"
#include "engine/base/Lists.h"

COMPONENT(LODManager);

void LODManager::UnregisterLODController(Ref<LODController> controller)
{
    RemoveFirst(m_ActiveControllers, controller);
}

void LODManager::OnUpdate()
{
    if (!m_MainCamera) {
        m_MainCamera = Camera::Main();
        return;
    }
    constexpr size_t MostInOneFrame = 10;
    const size_t visits = std::min(MostInOneFrame, m_ActiveControllers.size());
    for (size_t i = 0; i < visits && !m_ActiveControllers.empty(); ++i) {
        // Counted anew each time: with its details a controller may hide others, or itself.
        m_UpdateCounter %= int(m_ActiveControllers.size());
        auto controller = m_ActiveControllers[size_t(m_UpdateCounter++)];
        controller->ProcessLOD(m_MainCamera->Object().Position());
    }
    if (!m_ActiveControllers.empty())
        m_UpdateCounter %= int(m_ActiveControllers.size());
}
