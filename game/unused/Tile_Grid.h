#pragma once
#include "engine/render/Renderer.h"

// The grid over the tiles; its transparency follows the event.
class Tile_Grid : public Component {
public:
    void SetTransparency(float newValue);

private:
    void OnEnable() override;

    Ref<Renderer> m_Renderer;
};
