#pragma once
#include "game/world/TileDataRuntime.h"

// On every tile object: which tile of the map it shows.
class Tile_DataScript : public Component {
public:
    Fields Bound() override { return { FIELD(m_IsBuildable) }; }

    Ref<TileDataRuntime> m_TileData; // kept while it waits in its pool
    bool m_IsBuildable = true; // false: a road or a hole
};
