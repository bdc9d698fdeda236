#include "game/tools/UI_TileDataEditorScript.h"
#include "engine/ui/Controls.h"
#include "game/world/Tile_DataScript.h"

COMPONENT(UI_TileDataEditorScript);

Fields UI_TileDataEditorScript::Bound()
{
    return UI_DataEditorScript::Bound() + Fields { FIELD(m_InitialDeployToggle) };
}

void UI_TileDataEditorScript::OnEnable()
{
    Listen<&UI_TileDataEditorScript::ToggleTileInitialDeployable>(m_InitialDeployToggle->Changed);
}

void UI_TileDataEditorScript::InitializeWithTileInformation(SceneObject& tile)
{
    auto data = tile.Get<Tile_DataScript>();
    if (!data || !data->m_TileData)
        return;
    m_CurrentTile = data;
    m_InitialDeployToggle->SetOnSilently(data->m_TileData->GetIsInitialDeployable());
    Select(tile);
}

void UI_TileDataEditorScript::ToggleTileInitialDeployable()
{
    if (m_CurrentTile && m_CurrentTile->m_TileData)
        m_CurrentTile->m_TileData->SetIsInitialDeployable(m_InitialDeployToggle->IsOn());
}
