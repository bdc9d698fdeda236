/*
 * Keeps the tile pool's list of active tiles in step with this object being enabled, and passes
 * taps on to BuildingPlacement. The map tile is fetched at start; until then taps do nothing.
 */
#include "game/world/Tile_InteractionScript.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/world/BuildingPlacement.h"
#include "game/world/Global_TilePoolManager.h"
#include "game/world/Tile_DataScript.h"

COMPONENT(Tile_InteractionScript);

void Tile_InteractionScript::OnEnable()
{
    if (Global_TilePoolManager::HasInstance())
        Global_TilePoolManager::Instance()->RegisterActiveTile(&Object());
}

void Tile_InteractionScript::OnStart()
{
    m_LinkedRuntime = Object().Get<Tile_DataScript>()->m_TileData;
}

int Tile_InteractionScript::PointerWants() const
{
    // Outside building it asks for no pointer events at all.
    return ZimzimCameraManager::Builds() ? Clicks : 0;
}

void Tile_InteractionScript::OnPointerClick(const PointerEvent& event)
{
    // Holes, roads and a camera that doesn't rest in edit mode are all refused here; whether the
    // building fits is not tested.
    if (event.isTap && m_LinkedRuntime && !m_LinkedRuntime->IsHole()
        && ZimzimCameraManager::Instance()->RestsIn(CameraMode::EDIT) && Object().Get<Tile_DataScript>()->m_IsBuildable)
        BuildingPlacement::Tell(&BuildingPlacement::MoveSelectedTo, &Object());
}

void Tile_InteractionScript::OnDisable()
{
    if (Global_TilePoolManager::HasInstance())
        Global_TilePoolManager::Instance()->UnregisterActiveTile(&Object());
}
