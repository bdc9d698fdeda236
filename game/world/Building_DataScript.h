#pragma once
#include "game/world/TileDataRuntime.h"

struct BuildingCreatedData;

// On every building: its save record and the tiles it stands on.
class Building_DataScript : public Component {
public:
    bool IsBuildingProperlyPlaced() const; // on free tiles, with all of it
    void LeaveTiles();
    int GetNumberOfParentTiles() const;
    bool IsBuildingParent(const TileDataRuntime& tile) const;
    Vector3 GetMapBuildingCenter() const; // of its tiles

    // Puts it on a tile and on the free ones beside that which it covers. They don't learn of it.
    void AddBuildingTo(TileDataRuntime& mainTile);
    std::vector<Ref<TileDataRuntime>> GetNearbyMapTilesInclusive(int range) const;
    std::vector<Ref<TileDataRuntime>> GetAdjacentEmptyTiles(MovementType movementType) const; // none for who flies

    std::shared_ptr<BuildingCreatedData> m_BuildingData; // the entry of the player's list itself
    std::array<Ref<TileDataRuntime>, 7> m_ParentTileRuntimes; // filled from the first slot, in footprint order

private:
    void OnAwake() override;
    void OnDestroy() override;
};
