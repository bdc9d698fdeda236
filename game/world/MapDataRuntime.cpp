/*
 * Gives the tile records their objects from the pool, links the road tiles and hands the objects
 * back. AcquireTileObjects has to run before SetupRoads, which tells a road by its object's
 * Tile_DataScript. The records belong to m_MapTiles; objects and road list merely refer to them.
 */
#include "game/world/MapDataRuntime.h"
#include "game/world/Global_TilePoolManager.h"
#include "game/world/Tile_DataScript.h"
#include "game/world/Tile_ShaderController.h"

void MapDataRuntime::AcquireTileObjects()
{
    for (auto& tile : m_MapTiles)
        SetupTileFor(*tile);
}

void MapDataRuntime::SetupTileFor(TileDataRuntime& tile)
{
    const std::string& type = tile.m_TileTypeName;
    Ref<SceneObject> object;
    // These are the beginnings that Global_TilePoolManager knows as kinds; a new kind has to be
    // added in both places.
    if (type.starts_with("Grass") || type.starts_with("Rock") || type.starts_with("Sand") || type.starts_with("Hole"))
        object = Global_TilePoolManager::Instance()->GetFreeTile(type);
    if (!object) {
        Log::Error("[MapDataRuntime] tile {} has no object of type {}", tile.m_TileID, type);
        return;
    }
    object->SetPosition(tile.m_GlobalPosition);
    object->SetRotation(tile.m_Rotation);
    object->Get<Tile_DataScript>()->m_TileData = &tile;
    tile.m_TileObject = object;
    tile.m_TileShaderController = object->Get<Tile_ShaderController>();
    if (tile.m_TileShaderController && tile.m_TileShaderController->m_Renderer)
        tile.m_TileShaderController->m_Renderer->SetEnabled(true);
}

void MapDataRuntime::SetupRoads()
{
    for (auto& tile : m_MapTiles)
        if (tile->m_TileObject && !tile->m_TileObject->Get<Tile_DataScript>()->m_IsBuildable && !tile->IsHole())
            m_RoadTiles.push_back(tile.get());
    for (auto& a : m_RoadTiles)
        for (auto& b : m_RoadTiles) {
            // Compares the squared length with 1. A way of (0.5, 0, 0.8) gives 0.89 and is linked,
            // one of (1, 0, 0.5) gives 1.25 and is not. Links are made both ways at once, though
            // the loops meet each pair twice.
            Vector3 way = b->m_GlobalPosition - a->m_GlobalPosition;
            if (a == b || a->IsAdjacentNonDistrict(b) || glm::dot(way, way) > 1)
                continue;
            a->AddAdjacentRuntime(b);
            b->AddAdjacentRuntime(a);
        }
}

void MapDataRuntime::ReleaseTileObjects()
{
    m_RoadTiles.clear();
    if (!Global_TilePoolManager::HasInstance())
        return; // it took its tiles along
    for (auto& tile : m_MapTiles)
        Global_TilePoolManager::Instance()->ReturnTile(tile->m_TileObject);
}
