/*
 * Waits for two conditions that come in no fixed order, then builds the map and announces it. Both
 * are kept as flags, and whatever sets one ends in LoadMapWhenReady. LoadMap goes from text to
 * objects to roads, as each step needs the one before.
 */
#include "game/world/MapManager.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/player/UserAccountManager.h"
#include "game/world/Global_LevelFileManager.h"
#include "game/world/Global_TilePoolManager.h"

COMPONENT(MapManager);

void MapManager::OnEnable()
{
    Singleton::OnEnable();
    // Either event may have gone out before this was enabled and won't be heard then, so the
    // present state is read first.
    m_PlayerDataLoaded = UserAccountManager::IsUserDataReady();
    m_TilePoolDataLoaded
        = Global_TilePoolManager::HasInstance() && Global_TilePoolManager::Instance()->m_TilePoolsReady;
    LoadMapWhenReady();
    Listen<&MapManager::HandlePlayerDataLoaded>(GlobalEvents::OnPlayerDataLoaded);
    Listen<&MapManager::HandleTilePoolsLoaded>(GlobalEvents::OnTilePoolLoaded);
}

void MapManager::HandlePlayerDataLoaded()
{
    m_PlayerDataLoaded = true;
    LoadMapWhenReady();
}

void MapManager::HandleTilePoolsLoaded()
{
    m_TilePoolDataLoaded = true;
    LoadMapWhenReady();
}

void MapManager::LoadMapWhenReady()
{
    // Player data can be loaded more than once; m_MapLoaded keeps later events from building the
    // map again.
    if (m_MapLoaded || !m_PlayerDataLoaded || !m_TilePoolDataLoaded)
        return;
    LoadMap();
    m_MapLoaded = true; // before the event: its handlers may load player data again
    GlobalEvents::SendLoadSceneDataCompleteEvent();
}

void MapManager::LoadMap()
{
    m_MapDataRuntime = std::make_unique<MapDataRuntime>();
    Global_LevelFileManager::ReadTileDataFromTextAsset(*m_MapTextAsset, m_MapDataRuntime->m_MapTiles);
    m_MapDataRuntime->AcquireTileObjects();
    m_MapDataRuntime->SetupRoads();
}

Ref<TileDataRuntime> MapManager::GetRandomRoadTile() const
{
    if (!m_MapDataRuntime || m_MapDataRuntime->m_RoadTiles.empty())
        return nullptr;
    const auto& roads = m_MapDataRuntime->m_RoadTiles;
    return roads[size_t(Random::Range(0, int(roads.size())))];
}

void MapManager::ReleaseTiles()
{
    if (m_MapDataRuntime)
        m_MapDataRuntime->ReleaseTileObjects();
}

void MapManager::OnDestroy()
{
    // The pool manager may already be gone by now, which ReleaseTileObjects allows for.
    ReleaseTiles();
}
