/*
 * Lends tile objects from pools kept by prefab name, takes them back, and works out where a
 * building can stand. At the start the pools are filled with inactive copies and an event tells
 * that they are ready; a pool that runs dry has further copies made on demand. The placement
 * methods look only at m_ActiveTiles, a separate list that lending and returning don't touch, so a
 * tile counts for buildings only while it is registered there.
 */
#include "game/world/Global_TilePoolManager.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/PrefabDataManager.h"
#include "game/world/BuildingPlacementSettings.h"
#include "game/world/Building_DataScript.h"
#include "game/world/Tile_DataScript.h"
#include "game/world/Tile_InteractionScript.h"

COMPONENT(Global_TilePoolManager);

void Global_TilePoolManager::OnStart()
{
    CreateTilesForPooling();
}

// Its copies survive scene changes, but nobody would ever ask for them again.
void Global_TilePoolManager::OnDestroy()
{
    for (auto& tile : m_Copies)
        if (tile)
            tile->Destroy();
}

// ---- The pool

void Global_TilePoolManager::CreateTilesForPooling()
{
    // The count holds for each prefab, not for the whole kind: with the default of 30, two prefabs
    // whose names begin with "Grass" get 30 copies each.
    const struct {
        std::string_view beginning;
        int count;
    } kinds[] = { { "Grass", m_NumberOfGrassTiles }, { "Rock", m_NumberOfRockTiles }, { "Sand", m_NumberOfSandTiles },
        { "Hole", m_NumberOfHoleTiles } };

    m_TilePoolDictionary.clear();
    for (const auto& original : PrefabDataManager::Instance()->m_TilePrefabs) {
        // The entry is made before the kind is known. A prefab of no known kind therefore still
        // has an empty pool, and GetFreeTile can make copies of it when asked.
        auto& pool = m_TilePoolDictionary[original->Name()];
        auto kind = std::ranges::find_if(kinds, [&](auto& k) { return original->Name().starts_with(k.beginning); });
        if (kind == std::end(kinds)) {
            Log::Error("Global_TilePoolManager: invalid prefab inside PrefabDataManager.m_TilePrefabs of name: {}",
                original->Name());
            continue;
        }
        for (int i = 0; i < kind->count; ++i) {
            auto copy = MakeCopy(original);
            copy->SetActive(false);
            pool.push_back(copy);
        }
    }
    // Set before the event, and kept afterwards for those who come too late to hear it: MapManager
    // reads it when it is enabled.
    m_TilePoolsReady = true;
    GlobalEvents::SendTilePoolLoaded();
}

// Copies made ahead and copies made on demand both come through here, so that OnDestroy finds them
// all in m_Copies, whether they are lent out or not.
Ref<SceneObject> Global_TilePoolManager::MakeCopy(const Ref<SceneObject>& original)
{
    auto copy = Create(original);
    copy->SurviveScenes();
    m_Copies.push_back(copy);
    return copy;
}

Ref<SceneObject> Global_TilePoolManager::GetFreeTile(const std::string& tileName)
{
    auto pool = m_TilePoolDictionary.find(tileName);
    if (pool == m_TilePoolDictionary.end()) {
        Log::Error("Global_TilePoolManager: cannot get free tile from dictionary pool of type: {}", tileName);
        return nullptr;
    }
    if (pool->second.empty()) {
        auto original = GetTileFromPrefabManager(tileName);
        return original ? MakeCopy(original) : nullptr;
    }
    // Tiles are taken from the front and returned to the back, so the one that has rested longest
    // goes out first.
    auto tile = pool->second.front();
    pool->second.erase(pool->second.begin());
    tile->SetActive(true);
    return tile;
}

Ref<SceneObject> Global_TilePoolManager::GetTileFromPrefabManager(std::string_view tileName)
{
    for (const auto& original : PrefabDataManager::Instance()->m_TilePrefabs)
        if (original->Name() == tileName)
            return original;
    Log::Error("Global_TilePoolManager: cannot get free tile from PrefabManager of type: {}", tileName);
    return nullptr;
}

void Global_TilePoolManager::ReturnTile(Ref<SceneObject> tile)
{
    // A level tile for which no object was found hands over null when the map is released.
    if (!tile)
        return;
    tile->SetRotation(glm::identity<Quaternion>());
    if (auto interaction = tile->Get<Tile_InteractionScript>())
        interaction->ResetPlayerDistrictTile();
    // The pool is found by the object's own name, so a tile must keep its name while it is lent.
    // One without a pool is only switched off.
    if (auto pool = m_TilePoolDictionary.find(tile->Name()); pool != m_TilePoolDictionary.end())
        pool->second.push_back(tile);
    tile->SetActive(false);
}

Ref<SceneObject> Global_TilePoolManager::ReturnTileWithID(int tileID)
{
    // Goes from the newest to the oldest, so of two active tiles with the same id the one
    // registered last is found.
    for (auto tile = m_ActiveTiles.rbegin(); tile != m_ActiveTiles.rend(); ++tile)
        if (auto data = (*tile)->Get<Tile_DataScript>()->m_TileData; data && data->m_TileID == tileID)
            return *tile;
    return nullptr;
}

// ---- Tiles in use

namespace {
// The tile's record where a building could stand on it, `ownBuilding` being no obstacle.
Ref<TileDataRuntime> FreeTileData(const Ref<SceneObject>& tile, const Ref<SceneObject>& ownBuilding = nullptr)
{
    auto script = tile->Get<Tile_DataScript>();
    if (!script || !script->m_IsBuildable || !script->m_TileData)
        return nullptr;
    auto unit = script->m_TileData->GetGroundUnit();
    return !unit || unit == ownBuilding ? script->m_TileData : nullptr;
}
}

int Global_TilePoolManager::GetBuildableTileCount() const
{
    return int(std::ranges::count_if(m_ActiveTiles, [](auto& tile) { return bool(FreeTileData(tile)); }));
}

std::vector<Ref<TileDataRuntime>> Global_TilePoolManager::FindTilesUnder(
    const SceneObject& building, const Vector3& position, const Quaternion& rotation, const Ref<SceneObject>& own) const
{
    constexpr float Near = 0.1f;
    const auto& footprint = building.Get<BuildingPlacementSettings>()->m_ActualPositions;
    std::vector<Ref<TileDataRuntime>> found;
    for (const Vector3& offset : footprint) {
        Vector3 place = position + rotation * offset;
        for (const auto& tile : m_ActiveTiles)
            if (glm::distance(tile->Position(), place) < Near)
                if (auto tileData = FreeTileData(tile, own)) {
                    found.push_back(tileData);
                    // One tile for an offset is enough. A second one close by would raise the
                    // count and could hide that another offset has none.
                    break;
                }
    }
    return found.size() == footprint.size() ? found : std::vector<Ref<TileDataRuntime>>();
}

// Tries the free tiles from the nearest outwards, each with six turns, and takes the first that
// fits. The test is put to the tile on which the building is centred, not to the others under its
// footprint.
Global_TilePoolManager::BuildingPlace Global_TilePoolManager::FindPlaceFor(
    const SceneObject& building, const Vector3& worldPosition, bool (*passes)(const SceneObject& tile)) const
{
    std::vector<std::pair<float, size_t>> tiles; // by distance
    for (size_t i = 0; i < m_ActiveTiles.size(); ++i)
        if (FreeTileData(m_ActiveTiles[i]) && (!passes || passes(*m_ActiveTiles[i]))) {
            // Squared distances sort like real ones and spare the root; y is left out. A way of
            // (3, 5, 4) counts as 25.
            Vector3 way = m_ActiveTiles[i]->Position() - worldPosition;
            tiles.push_back({ way.x * way.x + way.z * way.z, i });
        }
    // Pairs compare by distance first and then by index, so among equally distant tiles the one
    // registered earlier wins.
    std::ranges::sort(tiles);
    // From an initial rotation of 0 the turns tried are 30, 90, 150, 210, 270 and 330 degrees.
    float first = building.Get<BuildingPlacementSettings>()->m_InitialRotation + 30;
    for (const auto& [distance, index] : tiles)
        for (int turn = 0; turn < 6; ++turn) {
            const auto& tile = m_ActiveTiles[index];
            Quaternion rotation = Math::Euler(0, first + float(turn) * 60, 0);
            if (!FindTilesUnder(building, tile->Position(), rotation).empty())
                return { tile, rotation };
        }
    return {};
}

bool Global_TilePoolManager::ParentBuildingToTiles(Ref<SceneObject> building)
{
    auto data = building->Get<Building_DataScript>();
    // The building itself is passed as no obstacle, so it can be put down again on tiles that it
    // already holds, or on a place that overlaps them.
    auto tiles = FindTilesUnder(*building, building->Position(), building->Rotation(), building);
    // This happens even if the search found nothing, so a false result doesn't mean that the
    // building has kept its former tiles.
    data->LeaveTiles();
    // The parent tiles are written by index into a list that doesn't grow here, so a footprint
    // with more tiles than it has places is refused.
    if (tiles.empty() || tiles.size() > data->m_ParentTileRuntimes.size())
        return false;
    for (size_t i = 0; i < tiles.size(); ++i) {
        tiles[i]->SetGroundUnit(building);
        data->m_ParentTileRuntimes[i] = tiles[i];
    }
    return true;
}
