#pragma once
#include "engine/math/Math.h"
#include <string>

// Bits of a tile's status.
enum class TileFlagsMask {
    None = 0,
    Adjacent = 1, // next to a wall
    NotBuildable = 2,
    AdjacentAndNotBuildable = 3,
    InitialDeployable = 4,
    AdjacentAndInitialDeployable = 5,
    NotBuildableAndInitialDeployable = 6,
    AdjacentNotBuildableInitialDeployable = 7,
    Hole = 8,
};

// A tile as it is stored, placed by its number in the hex grid.
class TileDataSerializable {
public:
    void Set(int index, int status);
    Vector3 GetPosition() const; // zero outside the grid

    std::string tileTypeName;
    float posx = 0, posy = 0, posz = 0;
    float rotx = 0, roty = 0, rotz = 0, rotw = 0;
    int tileIndex = 0;
    int tileStatus = 0; // bits of TileFlagsMask
};
