/*
 * Builds the hex grid once, on first use, and answers questions about it by tile number. Tiles are
 * numbered ring by ring from the middle, so the ring, the side and the place along a side follow
 * from arithmetic, on which the rocks and gates rest. Neighbours come from link lists made by
 * measuring distances, and their ascending order is what the lookup by tile depends on. The sides
 * of districts are derived from the tile positions and kept as well.
 */
#include "game/world/PrebakedHexData.h"
#include <cstdlib>

COMPONENT(PrebakedHexData);

namespace {
constexpr int Sides = 6;

constexpr int FirstOf(int ring)
{
    // Ring 2 begins at 3 * 2 * 1 + 1 = 7 and ring 8 at 169. Ring 0 needs its own case, since the
    // formula would give 1.
    return ring == 0 ? 0 : 3 * ring * (ring - 1) + 1;
}

// Turns about the vertical the way the tool did that first made the grid: products in double, results in float. The
// stored places have to come out digit for digit.
Vector3 Turn(const Vector3& v, float degrees)
{
    float half = degrees * Math::DegreesToRadians * 0.5f;
    double sine = std::sin(half), cosine = std::cos(half);
    // By the half-angle rules these are the cosine and sine of the whole angle: 0.5 and 0.866 for
    // 60 degrees. A positive angle turns +z towards +x, and the height is dropped.
    double along = 1 - sine * (sine * 2), across = cosine * (sine * 2);
    return { float(along * v.x + across * v.z), 0, float(-across * v.x + along * v.z) };
}

const PrebakedHexData::Grid& GameGrid()
{
    // A local static is built at the first call, so callers that run during start-up don't depend
    // on the order in which files are initialised.
    static const PrebakedHexData::Grid grid(PrebakedHexData::Rings);
    return grid;
}

// The rocks that frame the gates: four on each side of ring 7, five on each side of ring 8.
struct RockRow {
    int ring;
    // Indexed by the place along the side less 2; -1 means no rock there.
    std::array<int, 5> types;
    std::array<std::array<int, 5>, Sides> angles;
};
constexpr RockRow RockRows[] = {
    { 7, { 2, 1, 1, 2, -1 },
        { { { 60, 0, 0, 0 }, { 120, 60, 60, 60 }, { 180, 120, 120, 120 }, { 240, 180, 180, 180 },
            { -60, -120, -120, -120 }, { 0, -60, -60, -60 } } } },
    { 8, { 2, 0, 0, 0, 2 },
        { { { 120, 0, 0, 0, -60 }, { 180, 0, 0, 0, 0 }, { 240, 0, 0, 0, 60 }, { 300, 0, 0, 0, 120 },
            { 0, 0, 0, 0, 180 }, { 60, 0, 0, 0, 240 } } } },
};

// Must stay in ascending order, because IsExcludedMasterDistrictID searches it by halving.
constexpr int ExcludedDistricts[] = { 1, 3, 5, 7, 10, 11, 14, 15, 18, 21, 22, 27, 28, 33, 34, 37, 38, 40, 43, 45, 46,
    48, 51, 53, 54, 56, 59, 62, 66, 68, 69, 72, 76, 78, 79, 82, 86, 88, 89, 91, 94, 95, 97, 98, 102, 103, 106, 107, 109,
    110, 114, 115, 118, 119, 121, 122, 126, 127, 128, 129, 131, 132, 133, 134, 135, 137, 138, 139, 140, 141, 142, 143,
    145, 146, 147, 148, 149, 151, 152, 153, 154, 155, 156, 157, 159, 160, 161, 162, 163, 165, 166, 167, 168 };
}

// Seven significant digits, then seven decimals.
std::string PrebakedHexData::AsText(float coordinate)
{
    // 1.23456789 becomes 1.234568e+00 and then "1.2345680": the first format rounds, the second
    // only fixes the layout.
    return fmt::format("{:.7f}", std::strtod(fmt::format("{:.6e}", coordinate).c_str(), nullptr));
}

PrebakedHexData::Grid::Grid(int rings)
    : positions { Vector3(0) }
{
    auto asStored = [](float coordinate) { return std::strtof(AsText(coordinate).c_str(), nullptr); };
    // Points to the corner where each ring starts, (0.5, -0.866) times Spacing. From there the
    // walk goes towards -x and turns by 60 degrees after each side, which closes the hexagon after
    // 6 * ring tiles.
    Vector3 ringStep = Turn({ 0, 0, 1 }, 150) * Spacing;
    for (int ring = 1; ring <= rings; ++ring) {
        Vector3 at = ringStep * float(ring), step { -Spacing, 0, 0 };
        for (int side = 0; side < Sides; ++side, step = Turn(step, 60))
            for (int i = 0; i < ring; ++i, at += step)
                positions.push_back({ asStored(at.x), 0, asStored(at.z) });
    }
    // Every link is stored in both directions. The outer loop runs over the starting tile, so
    // linkStarts comes out ascending, as GetAllAdjacentIndices needs.
    for (size_t a = 0; a < positions.size(); ++a)
        for (size_t b = 0; b < positions.size(); ++b) {
            Vector3 way = positions[b] - positions[a];
            // Compares squared lengths: direct neighbours lie at about 0.72, the next nearest
            // tiles at about 2.17, so 1 parts them clearly. A change of Spacing has to keep that
            // true.
            if (a == b || glm::dot(way, way) > 1)
                continue;
            linkStarts.push_back(int(a));
            linkEnds.push_back(int(b));
        }
}

const std::vector<Vector3>& PrebakedHexData::GetTilePositions()
{
    return GameGrid().positions;
}
const std::vector<int>& PrebakedHexData::GetLinkStarts()
{
    return GameGrid().linkStarts;
}
const std::vector<int>& PrebakedHexData::GetLinkEnds()
{
    return GameGrid().linkEnds;
}

const std::vector<PrebakedHexData::DistrictSide>& PrebakedHexData::GetDistrictSides()
{
    static const auto sides = [] {
        // 169, which is rings 0 to 7. Tiles of rings 8 and 9 exist in the grid but count as
        // outside here.
        constexpr int Districts = FirstOf(8);
        std::vector<DistrictSide> made;
        for (int district = 0; district < Districts; ++district)
            for (int side = 0; side < Sides; ++side) {
                float angle = -60.0f * float(side + 1) * Math::DegreesToRadians; // from +x towards +z
                Vector3 across = Vector3(std::cos(angle), 0, std::sin(angle)) * Spacing;
                int neighbour = GetTileID(GetTilePositions()[size_t(district)] + across);
                if (neighbour >= Districts)
                    neighbour = -1;
                // A side between two districts is listed once, from the lower number; a side to
                // the outside is always listed. Side 0 of district 0 leads to tile 1, which gives
                // the row { 0, 0, 1, 3 }.
                if (neighbour == -1 || neighbour > district)
                    made.push_back({ district, side, neighbour, (side + 3) % Sides });
            }
        // Two rows were always stored otherwise.
        for (auto& row : made) {
            if (row.district == 7 && row.side == 5)
                row = { 7, 5, 18, 1 };
            if (row.district == 121 && row.side == 5)
                row = { 121, 5, 163, 2 };
        }
        return made;
    }();
    return sides;
}

// ---- Rings

int PrebakedHexData::GetTileRing(int tileIndex)
{
    int ring = 0;
    // `bound` is the first number beyond the current ring: 1, 7, 19, 37 and so on. Tile 7 passes 1
    // and 7 but not 19, so it is in ring 2. A negative number yields ring 0, and numbers above 270
    // yield rings beyond the grid.
    for (int bound = 1; tileIndex >= bound; ++ring)
        bound += 6 * ring + 6;
    return ring;
}

int PrebakedHexData::GetRingFirstIndex(int whichRing)
{
    return whichRing < 0 || whichRing > Rings ? -1 : FirstOf(whichRing);
}
int PrebakedHexData::GetRingLastIndex(int whichRing)
{
    // One before the start of the next ring: ring 9 ends at 271 - 1 = 270. FirstOf takes ring 10
    // although the grid has none.
    return whichRing < 0 || whichRing > Rings ? -1 : FirstOf(whichRing + 1) - 1;
}

int PrebakedHexData::GetTileID(const Vector3& atPosition)
{
    const auto& positions = GetTilePositions();
    // The limit is far below half the spacing, so at most one tile can match. Height counts too: a
    // point more than 0.1 above the plane finds nothing.
    for (int tile = 0; tile < Tiles; ++tile)
        if (glm::distance(positions[size_t(tile)], atPosition) < 0.1f)
            return tile;
    return -1;
}

// ---- Links

std::vector<int> PrebakedHexData::GetAllAdjacentIndices(int tileIndex)
{
    const auto& starts = GetLinkStarts();
    // Binary search over the ascending starts; the same span in linkEnds holds the neighbours. A
    // tile number without links gives an empty list.
    auto [first, last] = std::ranges::equal_range(starts, tileIndex);
    return { GetLinkEnds().begin() + (first - starts.begin()), GetLinkEnds().begin() + (last - starts.begin()) };
}

std::set<int> PrebakedHexData::GetAllIndicesNear(int tileIndex, int linkRange)
{
    std::set<int> indices { tileIndex };
    GetAllIndicesNear(indices, linkRange);
    return indices;
}
std::set<int> PrebakedHexData::GetAllIndicesNearGate(int gateIndex1, int gateIndex2, int linkRange)
{
    std::set<int> indices { gateIndex1, gateIndex2 };
    GetAllIndicesNear(indices, linkRange);
    return indices;
}
void PrebakedHexData::GetAllIndicesNear(std::set<int>& listOfIndices, int linkRange)
{
    // Each round widens the set by one step. It goes over a copy, because a std::set also visits
    // larger numbers inserted during the loop, and those would spread further than the range
    // allows. A range of 0 or less leaves the set as it is.
    for (; linkRange > 0; --linkRange)
        for (int tile : std::set<int>(listOfIndices))
            for (int neighbour : GetAllAdjacentIndices(tile))
                listOfIndices.insert(neighbour);
}

// ---- Gates

bool PrebakedHexData::GetGateTileData(int tileIndex, int& type, int& rotationAngle)
{
    type = -1;
    rotationAngle = 0;
    for (const RockRow& row : RockRows) {
        // Tile 129 is place 2 of ring 7, which starts at 127: side 0, rock 0, so type 2 at 60
        // degrees. For tiles of other rings these values can be negative or too large, so the ring
        // and bounds are tested before either table is read.
        int inRing = tileIndex - FirstOf(row.ring), side = inRing / row.ring, rock = inRing % row.ring - 2;
        if (GetTileRing(tileIndex) != row.ring || rock < 0 || rock >= int(row.types.size())
            || row.types[size_t(rock)] < 0)
            continue;
        type = row.types[size_t(rock)];
        rotationAngle = row.angles[size_t(side)][size_t(rock)];
        return true;
    }
    return false;
}

bool PrebakedHexData::IsGateTile(int tileIndex)
{
    // Tile 230 gives (230 - 217) % 9 = 4, a gate on the second side.
    int onSide = (tileIndex - FirstOf(WallRing)) % WallRing; // the two in the middle of each side
    return tileIndex >= 0 && IsInWallRing(tileIndex) && (onSide == 4 || onSide == 5);
}

bool PrebakedHexData::IsExcludedMasterDistrictID(int guildDistrictID)
{
    return std::ranges::binary_search(ExcludedDistricts, guildDistrictID);
}
