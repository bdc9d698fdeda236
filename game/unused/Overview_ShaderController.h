#pragma once
#include "engine/render/Renderer.h"

// Shows a unit as destroyed in an overview: grey, with all that belongs to it.
class Overview_ShaderController : public Component {
public:
    void SetAsDestroyed();

private:
    void OnEnable() override { m_AllRenderers = Object().GetAllInChildren<Renderer>(true); }

    std::vector<Ref<Renderer>> m_AllRenderers;
};
