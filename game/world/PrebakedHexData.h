#pragma once
#include "game/core/Singleton.h"
#include <set>
#include <span>

// The fixed hex grid of the island: 271 places in rings 0 to 9 round the middle, their links, and the gates and rocks
// of the outer rings. Ring r begins at 3r(r-1)+1.
class PrebakedHexData : public Singleton<PrebakedHexData> {
public:
    static constexpr int Rings = 9, Tiles = 271, WallRing = 9;
    static constexpr float Spacing = 0.8509035f;

    struct Rock {
        int tile, type, angle;
    };
    struct DistrictSide { // `facing` is the side of `neighbour` that looks back; neighbour -1: the outside
        int district, side, neighbour, facing;
    };

    // A grid of any size. Link i leads from tile linkStarts[i] to its neighbour linkEnds[i].
    struct Grid {
        explicit Grid(int rings);
        std::vector<Vector3> positions;
        std::vector<int> linkStarts, linkEnds;
    };
    static std::string AsText(float coordinate); // as the places of tiles are written

    static const std::vector<Vector3>& GetTilePositions();
    static int GetNumberOfTilePositions() { return Tiles; }
    static const std::vector<int>& GetLinkStarts();
    static const std::vector<int>& GetLinkEnds();
    static const std::vector<DistrictSide>& GetDistrictSides();

    static int GetTileRing(int tileIndex);
    static bool IsInWallRing(int tileIndex) { return GetTileRing(tileIndex) == WallRing; }
    static int GetRingFirstIndex(int whichRing); // -1 outside 0 to 9
    static int GetRingLastIndex(int whichRing);
    static int GetTileID(const Vector3& atPosition); // -1 where none is nearer than 0.1

    static std::vector<int> GetAllAdjacentIndices(int tileIndex);
    static std::set<int> GetAllIndicesNear(int tileIndex, int linkRange);
    static void GetAllIndicesNear(std::set<int>& listOfIndices, int linkRange);
    static std::set<int> GetAllIndicesNearGate(int gateIndex1, int gateIndex2, int linkRange);

    static bool GetGateTileData(int tileIndex, int& type, int& rotationAngle);
    static bool IsGateTile(int tileIndex);
    static bool IsExcludedMasterDistrictID(int guildDistrictID);

private:
};
