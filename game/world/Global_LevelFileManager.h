#pragma once
#include "game/core/Singleton.h"
#include "game/world/TileDataRuntime.h"

// Reads the island's level file: a tile a line, its fields parted by spaces, brackets or commas:
//     type  position x y z  rotation x y z w  status  [id]
class Global_LevelFileManager : public Singleton<Global_LevelFileManager> {
public:
    using Tiles = std::vector<std::unique_ptr<TileDataRuntime>>;

    // Adds the tiles; lines that make no tile are logged and left out.
    static void ReadTileDataFromTextAsset(const TextAsset& mapAsset, Tiles& tileDataRuntimes);
    static int GetTileIndex(const Vector3& pos); // of exactly this place in the hex grid, else -1
};
