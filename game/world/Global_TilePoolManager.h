#pragma once
#include "engine/base/Lists.h"
#include "game/core/Singleton.h"
#include <map>

class TileDataRuntime;

// Makes the island's tile objects ahead of time, and knows which are in use.
class Global_TilePoolManager : public Singleton<Global_TilePoolManager> {
public:
    Fields Bound() override
    {
        return { FIELD(m_NumberOfHoleTiles), FIELD(m_NumberOfGrassTiles), FIELD(m_NumberOfRockTiles),
            FIELD(m_NumberOfSandTiles) };
    }

    // ---- The pool
    void CreateTilesForPooling();
    Ref<SceneObject> GetFreeTile(const std::string& tileName); // active
    Ref<SceneObject> GetTileFromPrefabManager(std::string_view tileName);
    void ReturnTile(Ref<SceneObject> tile);
    Ref<SceneObject> ReturnTileWithID(int tileID);

    // ---- Tiles in use
    void RegisterActiveTile(Ref<SceneObject> tile) { m_ActiveTiles.push_back(std::move(tile)); }
    void UnregisterActiveTile(const Ref<SceneObject>& tile) { RemoveFirst(m_ActiveTiles, tile); }
    void AddPathTile(Ref<SceneObject> tile) { m_TempPathTiles.push_back(std::move(tile)); }
    void RemovePathTile(const Ref<SceneObject>& tile) { RemoveFirst(m_TempPathTiles, tile); }
    int GetBuildableTileCount() const;
    // The nearest free tile, seen from above, on which all of a building fits as it is first turned, or else turned on
    // in steps of 60 degrees. No tile where there is none. Of all that pass the test, where one is given.
    struct BuildingPlace {
        Ref<SceneObject> tile;
        Quaternion rotation;
    };
    BuildingPlace FindPlaceFor(const SceneObject& building, const Vector3& worldPosition,
        bool (*passes)(const SceneObject& tile) = nullptr) const;
    // Puts a building on the tiles under its footprint: on all of them or on none.
    bool ParentBuildingToTiles(Ref<SceneObject> building);

    int m_NumberOfHoleTiles = 3, m_NumberOfGrassTiles = 30, m_NumberOfRockTiles = 25, m_NumberOfSandTiles = 20;
    std::map<std::string, std::vector<Ref<SceneObject>>, std::less<>> m_TilePoolDictionary; // the free copies
    std::vector<Ref<SceneObject>> m_ActiveTiles, m_TempPathTiles;
    bool m_TilePoolsReady = false;

private:
    // The tiles under a building that stands there, `own` being no obstacle. None unless all of them are free.
    std::vector<Ref<TileDataRuntime>> FindTilesUnder(const SceneObject& building, const Vector3& position,
        const Quaternion& rotation, const Ref<SceneObject>& own = nullptr) const;
    void OnStart() override;
    void OnDestroy() override;
    Ref<SceneObject> MakeCopy(const Ref<SceneObject>& original);

    std::vector<Ref<SceneObject>> m_Copies; // all that were ever made
};
