/*
 * Keeps the tiles that a building stands on and answers questions about them. AddBuildingTo fills
 * the slots from a main tile and the offsets of the footprint, the queries go by the slots that
 * are filled, and LeaveTiles empties them and tells the tiles. The building also signs on with
 * BuildingDataManager when it awakes and off when it is destroyed.
 */
#include "game/world/Building_DataScript.h"
#include "game/world/BuildingDataManager.h"
#include "game/world/BuildingPlacementSettings.h"

COMPONENT(Building_DataScript);

void Building_DataScript::OnAwake()
{
    BuildingDataManager::Tell(&BuildingDataManager::AddBuildingDataScript, this);
}

void Building_DataScript::OnDestroy()
{
    BuildingDataManager::Tell(&BuildingDataManager::RemoveBuildingDataScript, this);
}

void Building_DataScript::LeaveTiles()
{
    // Each slot is emptied before its tile is told, so whatever SetGroundUnit sets off no longer
    // finds that tile among the building's own.
    for (auto& tile : m_ParentTileRuntimes)
        if (auto left = std::exchange(tile, nullptr))
            left->SetGroundUnit(nullptr);
}

bool Building_DataScript::IsBuildingProperlyPlaced() const
{
    // A footprint of three offsets needs three filled slots; if one neighbour was taken, only two
    // are filled and the answer is false.
    return size_t(GetNumberOfParentTiles()) == Object().Get<BuildingPlacementSettings>()->m_ActualPositions.size();
}

int Building_DataScript::GetNumberOfParentTiles() const
{
    return int(std::ranges::count_if(m_ParentTileRuntimes, [](auto& tile) { return bool(tile); }));
}

bool Building_DataScript::IsBuildingParent(const TileDataRuntime& tile) const
{
    // Goes by the tile's ID and skips empty slots.
    return std::ranges::any_of(m_ParentTileRuntimes, [&](auto& own) { return own && own->m_TileID == tile.m_TileID; });
}

Vector3 Building_DataScript::GetMapBuildingCenter() const
{
    Vector3 sum { 0 };
    for (auto& tile : m_ParentTileRuntimes)
        if (tile)
            sum += tile->m_GlobalPosition;
    // Without tiles this divides a zero sum by 1, so the result is the origin and not a division
    // by zero.
    return sum / float(std::max(1, GetNumberOfParentTiles()));
}

void Building_DataScript::AddBuildingTo(TileDataRuntime& mainTile)
{
    constexpr float Near = 0.1f;
    Object().SetPosition(mainTile.m_GlobalPosition);
    auto settings = Object().Get<BuildingPlacementSettings>();
    if (!settings)
        return Log::Error("[AddBuildingTo] Building does not have BuildingPlacementSettings");
    // Overwrites the old slots without telling their tiles. Where those hold the building as their
    // ground unit, LeaveTiles has to come first.
    m_ParentTileRuntimes = { &mainTile };
    size_t slot = 1;
    for (const Vector3& offset : settings->m_ActualPositions) {
        // Measured from the middle of the main tile and turned with the building, so after a turn
        // the tiles have to be found anew. An offset of zero points at the main tile, which has
        // its slot already and is not taken twice.
        Vector3 place = Object().Position() + Object().Rotation() * offset;
        for (auto& tile : mainTile.GetAdjacentTileRuntimes())
            if (!tile->GetGroundUnit() && !IsBuildingParent(*tile) && tile->GetDistanceFromPosition(place) <= Near)
                m_ParentTileRuntimes.at(slot++) = tile;
    }
}

std::vector<Ref<TileDataRuntime>> Building_DataScript::GetNearbyMapTilesInclusive(int range) const
{
    std::vector<Ref<TileDataRuntime>> tiles;
    std::ranges::copy_if(m_ParentTileRuntimes, std::back_inserter(tiles), [](auto& tile) { return bool(tile); });
    TileDataRuntime::AddNearby(tiles, range);
    return tiles;
}

std::vector<Ref<TileDataRuntime>> Building_DataScript::GetAdjacentEmptyTiles(MovementType movementType) const
{
    if (movementType == MovementType::FLYING)
        return {};
    auto tiles = GetNearbyMapTilesInclusive(1);
    std::erase_if(tiles, [this](auto& tile) {
        // The search starts from the building's own tiles, so they are sorted out here along with
        // those that are occupied, booked or closed to building.
        return IsBuildingParent(*tile) || tile->GetGroundUnit() || tile->IsHole() || tile->IsBooked()
            || tile->GetIsInitialDeployable() || tile->GetIsNotBuildable();
    });
    return tiles;
}
