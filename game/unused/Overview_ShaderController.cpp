#include "game/unused/Overview_ShaderController.h"

COMPONENT(Overview_ShaderController);

void Overview_ShaderController::SetAsDestroyed()
{
    for (auto& renderer : m_AllRenderers)
        renderer->m_Material.Set("_Greying", 1);
}
