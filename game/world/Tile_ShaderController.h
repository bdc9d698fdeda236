#pragma once
#include "game/world/Object_ShaderController.h"

enum class TileShaderMode { DEFAULT, SELECTED, RED, GREYED, WALL, COUNT }; // a higher one hides the lower ones

// On every tile object: its look. In edit mode the tiles that can take a building flicker gently.
class Tile_ShaderController : public Object_ShaderController {
public:
    Fields Bound() override { return { OPTIONAL(m_Renderer) }; }

    void UpdateFunc(); // shows the highest option that is set
    void UpdateFlicker(float time); // for selected tiles, each frame

    std::array<bool, int(TileShaderMode::COUNT)> m_ActiveOptions {};
    TileShaderMode m_WhichShader = TileShaderMode::COUNT; // COUNT: no option is set
    Ref<Renderer> m_Renderer;

private:
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;
    void HandleEditMode(bool isOn);
    void ShowWhetherFree();

    bool m_InEditMode = false;
    TileShaderMode m_prevShaderMode = TileShaderMode::COUNT;
    bool m_IsReady = false;
};
