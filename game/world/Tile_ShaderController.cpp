/*
 * Chooses a tile's look from a set of options, of which the highest wins, and writes it to the
 * material. Edit mode and building events lead to ShowWhetherFree, which sets or clears the
 * SELECTED option, calls UpdateFunc and tells the scene's manager. Nothing reaches the material
 * until OnStart has run.
 */
#include "game/world/Tile_ShaderController.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/presentation/Scene_ShaderControlManager.h"
#include "game/world/Tile_DataScript.h"

COMPONENT(Tile_ShaderController);

void Tile_ShaderController::OnEnable()
{
    if (Scene_ShaderControlManager::HasInstance())
        Scene_ShaderControlManager::Instance()->AddTileShaderController(this);
    Listen<&Tile_ShaderController::HandleEditMode>(GlobalEvents::OnEnterEditMode, true);
    Listen<&Tile_ShaderController::HandleEditMode>(GlobalEvents::OnExitEditMode, false);
    Listen<&Tile_ShaderController::ShowWhetherFree>(GlobalEvents::OnBuildingMoved);
    Listen<&Tile_ShaderController::ShowWhetherFree>(GlobalEvents::OnSelectBuilding);
}

void Tile_ShaderController::OnStart()
{
    m_ActiveOptions = {};
    m_IsReady = true;
}

void Tile_ShaderController::OnDisable()
{
    // Comes first, so that a selected tile also leaves the manager's list of selected ones before
    // it is removed altogether.
    HandleEditMode(false);
    if (Scene_ShaderControlManager::HasInstance())
        Scene_ShaderControlManager::Instance()->RemoveTileShaderController(this);
}

void Tile_ShaderController::HandleEditMode(bool isOn)
{
    m_InEditMode = isOn;
    ShowWhetherFree();
}

void Tile_ShaderController::ShowWhetherFree()
{
    auto tile = Object().Get<Tile_DataScript>();
    bool free = m_InEditMode && tile && tile->m_IsBuildable && tile->m_TileData && !tile->m_TileData->GetGroundUnit();
    bool& isSelected = m_ActiveOptions[int(TileShaderMode::SELECTED)];
    // Goes on only when the state changes, so adding to and removing from the selected list
    // alternate. Without a manager the option stays unchanged too.
    if (free == isSelected || !Scene_ShaderControlManager::HasInstance())
        return;
    isSelected = free;
    UpdateFunc();
    auto manager = Scene_ShaderControlManager::Instance();
    free ? manager->AddSelectedTileShaderController(this) : manager->RemoveSelectedTileShaderController(this);
}

void Tile_ShaderController::UpdateFunc()
{
    if (!m_IsReady)
        return;
    m_WhichShader = TileShaderMode::COUNT;
    // Searches downwards and stops at the first option set: with SELECTED and RED both on, RED
    // wins. If none is set, COUNT remains, and 5 is written as the mode.
    for (int option = int(m_ActiveOptions.size()) - 1; option >= 0 && m_WhichShader == TileShaderMode::COUNT; --option)
        if (m_ActiveOptions[size_t(option)])
            m_WhichShader = TileShaderMode(option);
    // Saves writing the material again when a lower option changed beneath the one shown.
    if (m_WhichShader == m_prevShaderMode)
        return;
    Material& material = m_Renderer->m_Material;
    material.Set("_ColorReplaceMode", float(m_WhichShader));
    switch (m_WhichShader) {
    case TileShaderMode::SELECTED:
        material.Set("_ColorMod", { 1, 1, 1, 1 });
        break;
    case TileShaderMode::RED:
        material.Set("_ColorMod", { 1, 0, 0, 1 });
        break;
    case TileShaderMode::GREYED:
        material.Set("_ColorMod", { 0.5f, 0.5f, 0.5f, 1 });
        break;
    // DEFAULT, WALL and COUNT leave _ColorMod at its last value.
    default:
        break;
    }
    m_prevShaderMode = m_WhichShader;
}

void Tile_ShaderController::UpdateFlicker(float time)
{
    // Swings between -0.5 and 0.5 with the time passed in.
    if (m_WhichShader == TileShaderMode::SELECTED)
        m_Renderer->m_Material.Set("_ExtraVars", { 0.5f * std::sin(time), 0, 0, 0 });
}
