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
    for (auto& tile : m_ParentTileRuntimes)
        if (auto left = std::exchange(tile, nullptr))
            left->SetGroundUnit(nullptr);
}

bool Building_DataScript::IsBuildingProperlyPlaced() const
{
    auto tiles = std::ranges::count_if(m_ParentTileRuntimes, [](auto& tile) { return bool(tile); });
    return size_t(tiles) == Object().Get<BuildingPlacementSettings>()->m_ActualPositions.size();
}
