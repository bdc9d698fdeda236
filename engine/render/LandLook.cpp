#include "engine/render/LandLook.h"

DATA_ASSET(LandLook);

Fields LandLook::Bound()
{
    return { FIELD(m_Grass), FIELD(m_Leaves), FIELD(m_Sand), FIELD(m_Soil), FIELD(m_Rock), FIELD(m_SandGlow),
        FIELD(m_Replaced), FIELD(m_By), FIELD(m_Dress) };
}

std::vector<Model::Piece> LandLook::PiecesOf(std::string_view path)
{
    size_t slash = std::min(path.find('/'), path.size());
    auto look = Assets::Load<LandLook>("Looks/" + std::string(path.substr(0, slash)));
    if (!look || slash == path.size())
        return {};
    auto data = Assets::Load<ModelData>("Models/" + look->InPlaceOf(std::string(path.substr(slash + 1))));
    return data ? std::vector<Model::Piece> { { .data = data, .look = look } } : std::vector<Model::Piece>();
}

std::string LandLook::InPlaceOf(const std::string& model) const
{
    if (std::ranges::find(m_Replaced, model) != m_Replaced.end())
        return m_By;
    for (const std::string& tree : m_Replaced)
        if (model.starts_with(tree + " "))
            return m_Dress + model.substr(tree.size());
    return model;
}

void LandLook::Paint(Solid& solid) const
{
    // In the land's models the colours of each kind lie near a line from dark to light, all others far from it.
    constexpr float Near = 0.13f;
    const struct {
        Colour dark, light;
        const BandColour& range;
    } kinds[] = { { Colour::Bytes(0x66, 0xA6, 0x45), Colour::Bytes(0xA2, 0xD9, 0x6B), m_Grass },
        { Colour::Bytes(0x4F, 0xA5, 0x3F), Colour::Bytes(0x82, 0xC9, 0x6C), m_Leaves },
        { Colour::Bytes(0x3B, 0x8F, 0x6A), Colour::Bytes(0x5E, 0xB3, 0x83), m_Leaves }, // needles
        { Colour::Bytes(0xD0, 0xB0, 0x80), Colour::Bytes(0xFB, 0xEB, 0xC6), m_Sand },
        { Colour::Bytes(0x7E, 0x52, 0x38), Colour::Bytes(0xC0, 0x85, 0x50), m_Soil },
        { Colour::Bytes(0x6C, 0x74, 0xA6), Colour::Bytes(0xB7, 0xC0, 0xC9), m_Rock } };

    solid.ForAllColours([&](Colour& colour) {
        const BandColour* range = &AsStored;
        float nearest = Near, lightness = 0;
        for (const auto& kind : kinds) {
            Vector4 way = (kind.light - kind.dark).ToVector(), there = (colour - kind.dark).ToVector();
            float along = Math::Clamp01(glm::dot(there, way) / glm::dot(way, way));
            if (float distance = glm::distance(there, way * along); distance < nearest) {
                nearest = distance;
                lightness = along;
                range = &kind.range;
            }
        }
        if (range->lower.a == 0)
            return;
        colour = Math::Lerp(range->lower, range->upper, lightness);
        if (range == &m_Sand)
            solid.glow = std::max(solid.glow, m_SandGlow);
    });
}
