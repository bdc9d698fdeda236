#include "engine/render/MeshOnCard.h"

MeshOnCard::Instance::Instance(const Matrix& place, const Material::Paint& paint)
    : x(place[0].x, place[1].x, place[2].x, place[3].x)
    , y(place[0].y, place[1].y, place[2].y, place[3].y)
    , z(place[0].z, place[1].z, place[2].z, place[3].z)
    , tint { ToByte(paint.tint.r), ToByte(paint.tint.g), ToByte(paint.tint.b), ToByte(paint.tint.a) }
    , opacityAndGlow { ToByte(paint.opacity), ToByte(paint.glow) }
    , top(paint.top)
{
}

MeshOnCard::MeshOnCard(std::span<const ModelMesh::Corner> corners)
{
    std::unordered_map<std::string, uint32_t> known;
    for (const auto& corner : corners) {
        std::string bytes(reinterpret_cast<const char*>(&corner), sizeof corner);
        auto [place, isNew] = known.emplace(std::move(bytes), uint32_t(m_Corners.size()));
        if (isNew)
            m_Corners.push_back(corner);
        m_Indices.push_back(place->second);
    }
    m_Corners.shrink_to_fit();
    m_Indices.shrink_to_fit();
}

GlMesh& MeshOnCard::OnCard()
{
    if (!m_Mesh) {
        m_Mesh.reset(new GlMesh({ { 3 }, { 4, true }, { 4, true }, { 4, false, true }, { 4, false, true },
            { 4, false, true }, { 4, true, true }, { 4, true, true }, { 1, false, true } }));
        m_Mesh->SetVertices(std::as_bytes(std::span(m_Corners)));
        m_Mesh->SetIndices(m_Indices);
    }
    return *m_Mesh;
}

void MeshOnCard::Draw(std::span<const Instance> instances)
{
    OnCard().SetInstances(std::as_bytes(instances));
    OnCard().DrawInstances(int(instances.size()));
}

void MeshOnCard::DrawPart(const Instance& instance, int firstTriangle, int count)
{
    OnCard().SetInstances(std::as_bytes(std::span(&instance, 1)));
    OnCard().Draw(firstTriangle * 3, count * 3);
}
