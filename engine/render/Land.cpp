#include "engine/render/Land.h"
#include "engine/render/Openness.h"

void Land::Build(std::span<const DrawList::Thing> things)
{
    constexpr float Reach = 0.7f;
    std::vector<ModelMesh::Corner> corners;
    m_Pieces.clear();
    for (const auto& thing : things) {
        m_Pieces.push_back({ thing.mesh, thing.place, int(corners.size() / 3), thing.mesh->TriangleCount() });
        for (auto corner : thing.mesh->m_Corners) {
            corner.position = Math::TransformPoint(thing.place, corner.position);
            corner.normal = Math::Normalize(Math::TransformDirection(thing.place, corner.normal));
            corners.push_back(corner);
        }
    }
    Openness::Bake(corners, Reach);
    m_Mesh = std::make_unique<MeshOnCard>(corners);
}

void Land::Draw(std::span<const DrawList::Thing> things, WorldPicture::Counts& counts)
{
    if (things.empty())
        return;
    // Both lists are in much the same order: each piece is looked for behind the last one, then from the beginning.
    auto find = [&](const DrawList::Thing& thing, size_t from) {
        const size_t count = m_Pieces.size();
        for (size_t at = from; at < from + count; ++at)
            if (m_Pieces[at % count].mesh == thing.mesh && m_Pieces[at % count].place == thing.place)
                return at % count;
        return count;
    };
    std::vector<size_t> found;
    for (const auto& thing : things) {
        found.push_back(find(thing, found.empty() ? 0 : found.back() + 1));
        if (found.back() < m_Pieces.size())
            continue;
        Build(things);
        found.clear();
        for (size_t i = 0; i < things.size(); ++i)
            found.push_back(i);
        break;
    }
    // Neighbours that look alike go in one call.
    for (size_t i = 0; i < things.size();) {
        const Piece& piece = m_Pieces[found[i]];
        const Material::Paint& paint = things[i].paint;
        int count = 0;
        for (size_t next = found[i]; i < things.size() && found[i] == next && things[i].paint == paint; ++i, ++next)
            count += m_Pieces[next].count;
        m_Mesh->DrawPart({ Matrix(1), paint }, piece.first, count);
        counts.triangles += count;
        ++counts.calls;
    }
}
