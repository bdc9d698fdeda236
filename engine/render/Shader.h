#pragma once
#include "engine/scene/Component.h"

// A way to paint a model, by name: data/Shaders/<name>.data. All are one program on the graphics card with different
// numbers, so that models of one mesh are drawn together however they are painted.
class Shader : public DataAsset {
public:
    // Null for an unknown name.
    static Ref<Shader> Find(std::string_view name);
    std::string_view Name() const;

    Fields Bound() override
    {
        return { FIELD(m_Tint), FIELD(m_Share), FIELD(m_Opacity), FIELD(m_Glow), FIELD(m_Outline), FIELD(m_InFront),
            FIELD(m_Built) };
    }

    Colour m_Tint; // mixed into the model's colours
    float m_Share = 0; // of the tint
    float m_Opacity = 1;
    float m_Glow = 0; // share that no light changes
    float m_Outline = 0; // of white, canvas units wide
    bool m_InFront = false; // nothing hides it
    bool m_Built = false; // shown up to "_MaxHeight" only
};
