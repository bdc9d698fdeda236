#include "game/unused/Tile_NewDeploymentTimer.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/world/Tile_DataScript.h"

COMPONENT(Tile_NewDeploymentTimer);

void Tile_NewDeploymentTimer::OnUpdate()
{
    m_DeployDelay -= Time::Delta();
    if (m_DeployDelay > 0)
        return;
    Destroy();
    GlobalEvents::SendTileDeployable(*Object().Get<Tile_DataScript>()->m_TileData);
}
