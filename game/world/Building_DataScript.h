#pragma once
#include "game/world/TileDataRuntime.h"

struct BuildingCreatedData;

// On every building: its save record and the tiles it stands on.
class Building_DataScript : public Component {
public:
    bool IsBuildingProperlyPlaced() const; // on free tiles, with all of it
    void LeaveTiles();

    std::shared_ptr<BuildingCreatedData> m_BuildingData; // the entry of the player's list itself
    std::array<Ref<TileDataRuntime>, 7> m_ParentTileRuntimes; // filled from the first slot, in footprint order

private:
    void OnAwake() override;
    void OnDestroy() override;
};
