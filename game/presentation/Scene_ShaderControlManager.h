#pragma once
#include "game/core/Singleton.h"

class Building_ShaderController;
class Tile_ShaderController;

// The clock of selected tiles' flicker, and the one that spreads the work on buildings' looks over frames.
class Scene_ShaderControlManager : public Singleton<Scene_ShaderControlManager> {
public:
    using Tile = Ref<Tile_ShaderController>;
    using Building = Ref<Building_ShaderController>;

    void AddTileShaderController(Tile controller) { m_TileShaderControllers.push_back(std::move(controller)); }
    void RemoveTileShaderController(const Tile& controller);
    void AddSelectedTileShaderController(Tile controller);
    void RemoveSelectedTileShaderController(const Tile& controller);
    void AddBuildingShaderController(Building controller);
    void RemoveBuildingShaderController(const Building& controller);

    std::vector<Tile> m_TileShaderControllers, m_SelectedTileShaderControllers;
    std::vector<Building> m_BuildingShaderControllers;
    float m_TimeElapsed = 0; // five a second, up to a full turn

private:
    void OnUpdate() override;

    size_t m_BuildingUpdateCounter = 0; // the next one's turn
};
