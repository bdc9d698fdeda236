#pragma once
#include "game/world/TileDataRuntime.h"

// The island's tiles and its roads.
class MapDataRuntime {
public:
    void AcquireTileObjects();
    void SetupTileFor(TileDataRuntime& tileDataRuntime); // gives it an object from the pool
    void SetupRoads(); // links the road tiles that touch
    void ReleaseTileObjects();

    std::vector<std::unique_ptr<TileDataRuntime>> m_MapTiles; // in the order of the level file
    std::vector<Ref<TileDataRuntime>> m_RoadTiles;
};
