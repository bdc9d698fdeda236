#pragma once
#include "engine/render/Renderer.h"

// Tells renderers their colour variant when the scene begins.
class ColorSelector : public Component {
public:
    static void ChangeColor(const std::vector<Ref<Renderer>>& renderers, int color);

private:
    Fields Bound() override { return { FIELD(m_Renderers), FIELD(m_Color) }; }
    void OnStart() override { ChangeColor(m_Renderers, m_Color); }

    std::vector<Ref<Renderer>> m_Renderers;
    int m_Color = 0;
};
