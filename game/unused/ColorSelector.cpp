/*
 * Writes the colour number, as a float, into the material of each given renderer.
 */
#include "game/unused/ColorSelector.h"

COMPONENT(ColorSelector);

void ColorSelector::ChangeColor(const std::vector<Ref<Renderer>>& renderers, int color)
{
    for (auto& renderer : renderers)
        renderer->m_Material.Set("_WhichTexture", float(color));
}
