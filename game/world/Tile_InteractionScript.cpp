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

void Tile_InteractionScript::OnPointerClick(const PointerEvent&)
{
    constexpr float LongestTap = 0.5f; // more was a drag of the view
    auto camera = ZimzimCameraManager::Instance();
    if (!m_LinkedRuntime || m_LinkedRuntime->IsHole() || !camera->RestsIn(CameraMode::EDIT)
        || (camera->m_MoveCameraActive && camera->HasCameraMovedAtLeast(LongestTap))
        || !Object().Get<Tile_DataScript>()->m_IsBuildable)
        return;
    BuildingPlacement::Tell(&BuildingPlacement::MoveSelectedTo, &Object());
}

void Tile_InteractionScript::OnDisable()
{
    if (Global_TilePoolManager::HasInstance())
        Global_TilePoolManager::Instance()->UnregisterActiveTile(&Object());
}
