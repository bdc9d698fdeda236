#pragma once
#include "game/tools/UI_DataEditorScript.h"

class Tile_DataScript;
class Toggle;

// The panel of a hex tile, which can also be made one on which a new island may be built.
class UI_TileDataEditorScript : public UI_DataEditorScript {
public:
    void InitializeWithTileInformation(SceneObject& tile); // anything else is ignored

private:
    Fields Bound() override;
    void OnEnable() override;
    void ToggleTileInitialDeployable();

    Ref<Toggle> m_InitialDeployToggle;
    Ref<Tile_DataScript> m_CurrentTile;
};
