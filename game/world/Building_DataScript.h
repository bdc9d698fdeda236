#pragma once
#include "game/world/TileDataRuntime.h"

struct BuildingCreatedData;

// On every building: its save record and the tiles it stands on.
class Building_DataScript : public Component {
public:
    std::shared_ptr<BuildingCreatedData> m_BuildingData;
    std::array<Ref<TileDataRuntime>, 7> m_ParentTileRuntimes; // filled from the first slot, in footprint order
};
