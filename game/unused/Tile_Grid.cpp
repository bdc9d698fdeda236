#include "game/unused/Tile_Grid.h"
#include "game/core/GlobalEvents/Buildings.h"

COMPONENT(Tile_Grid);

void Tile_Grid::OnEnable()
{
    Listen<&Tile_Grid::SetTransparency>(GlobalEvents::GridTransparencyEvent);
}

void Tile_Grid::SetTransparency(float newValue)
{
    if (!m_Renderer)
        m_Renderer = Object().GetInChildren<Renderer>();
    m_Renderer->m_Material.Set("_Transparent", newValue);
}
