#include "engine/render/MeshOnCard.h"
#include <cstring>

namespace {
struct PackedCorner {
    float position[3];
    uint8_t normalAndOpen[4], colourAndGlow[4];

    explicit PackedCorner(const ModelMesh::Corner& corner)
    {
        for (int i = 0; i < 3; ++i) {
            position[i] = corner.position[i];
            normalAndOpen[i] = ToByte(corner.normal[i] / 2 + 0.5f);
        }
        normalAndOpen[3] = ToByte(corner.open);
        const Colour& c = corner.colour;
        colourAndGlow[0] = ToByte(c.r), colourAndGlow[1] = ToByte(c.g), colourAndGlow[2] = ToByte(c.b);
        colourAndGlow[3] = ToByte(c.a);
    }
    std::string_view Bytes() const { return { reinterpret_cast<const char*>(this), sizeof *this }; }
    static uint8_t ToByte(float part) { return uint8_t(Math::Clamp01(part) * 255 + 0.5f); }
};
}

MeshOnCard::Instance::Instance(const Matrix& place, const Material::Paint& paint)
    : x(place[0].x, place[1].x, place[2].x, place[3].x)
    , y(place[0].y, place[1].y, place[2].y, place[3].y)
    , z(place[0].z, place[1].z, place[2].z, place[3].z)
    , tint { PackedCorner::ToByte(paint.tint.r), PackedCorner::ToByte(paint.tint.g), PackedCorner::ToByte(paint.tint.b),
        PackedCorner::ToByte(paint.tint.a) }
    , opacityAndGlow { PackedCorner::ToByte(paint.opacity), PackedCorner::ToByte(paint.glow) }
    , top(paint.top)
{
}

MeshOnCard::MeshOnCard(std::span<const ModelMesh::Corner> corners)
    : m_Mesh({ { 3 }, { 4, true }, { 4, true }, { 4, false, true }, { 4, false, true }, { 4, false, true },
          { 4, true, true }, { 4, true, true }, { 1, false, true } })
{
    std::vector<PackedCorner> vertices;
    std::vector<uint32_t> indices;
    std::unordered_map<std::string, uint32_t> known;
    vertices.reserve(corners.size());
    for (const auto& corner : corners) {
        PackedCorner packed(corner);
        auto [place, isNew] = known.emplace(packed.Bytes(), uint32_t(vertices.size()));
        if (isNew)
            vertices.push_back(packed);
        indices.push_back(place->second);
    }
    m_Mesh.SetVertices(std::as_bytes(std::span(vertices)));
    m_Mesh.SetIndices(indices);
}

void MeshOnCard::Draw(std::span<const Instance> instances)
{
    m_Mesh.SetInstances(std::as_bytes(instances));
    m_Mesh.DrawInstances(int(instances.size()));
}

void MeshOnCard::DrawPart(const Instance& instance, int firstTriangle, int count)
{
    m_Mesh.SetInstances(std::as_bytes(std::span(&instance, 1)));
    m_Mesh.Draw(firstTriangle * 3, count * 3);
}
