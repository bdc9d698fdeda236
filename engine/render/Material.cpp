#include "engine/render/Material.h"

void Material::SetShader(Ref<Shader> shader)
{
    m_Shader = std::move(shader);
    m_PaintIsOld = true;
}

void Material::Set(std::string_view name, const Vector4& value)
{
    m_PaintIsOld = true;
    for (auto& parameter : m_Numbers)
        if (parameter.name == name) {
            parameter.value = value;
            return;
        }
    m_Numbers.push_back({ std::string(name), value });
}

Vector4 Material::Vector(std::string_view name) const
{
    for (const auto& parameter : m_Numbers)
        if (parameter.name == name)
            return parameter.value;
    return Vector4(0);
}

const Material::Paint& Material::GetPaint() const
{
    if (!m_PaintIsOld)
        return m_Paint;
    m_PaintIsOld = false;
    m_Paint = {};
    auto cover = [&](const Colour& colour, float share) { // one tint over the last
        Colour& below = m_Paint.tint;
        float all = 1 - (1 - below.a) * (1 - share);
        if (all > 0)
            below = ((below * (below.a * (1 - share)) + colour * share) * (1 / all)).WithAlpha(all);
    };
    if (const Shader* shader = m_Shader.Get()) {
        cover(shader->m_Tint, shader->m_Share);
        m_Paint.opacity = shader->m_Opacity;
        m_Paint.glow = shader->m_Glow;
        m_Paint.outline = shader->m_Outline;
        m_Paint.inFront = shader->m_InFront;
        if (shader->m_Built)
            m_Paint.top = Number("_MaxHeight");
    }
    // The looks of a tile in edit mode.
    Vector4 change = Vector("_ColorMod");
    Colour changed { change.x, change.y, change.z };
    switch (int(Number("_ColorReplaceMode"))) {
    case 1:
        cover(changed, 0.08f + 0.08f * Number("_ExtraVars"));
        break;
    case 2:
    case 3:
        cover(changed, 0.5f);
        break;
    }
    cover(Colour::Bytes(0xFF, 0xF1, 0xE0), std::min(1.0f, 1.6f * Number("_DamageFlash")));
    cover(Colour::Bytes(0x8F, 0xE4, 0xFF), std::min(1.0f, 1.2f * Number("_FreezeFlash")));
    cover(Colour::Bytes(0x6B, 0x70, 0x80), 0.75f * Math::Clamp01(Number("_Greying")));
    m_Paint.opacity *= 1 - Math::Clamp01(Number("_Transparent"));
    return m_Paint;
}
