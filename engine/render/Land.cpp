#include "engine/render/Land.h"
#include "engine/render/Openness.h"

namespace {
bool IsShownLand(const DrawList::Thing& thing)
{
    return thing.land && thing.paint.opacity > 0;
}
}

void Land::Build(std::span<const DrawList::Thing> things)
{
    constexpr float Reach = 0.7f;
    std::vector<ModelMesh::Corner> corners;
    m_Pieces.clear();
    for (const auto& thing : things) {
        if (!IsShownLand(thing))
            continue;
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

// Things come in much the same order as the pieces: each is looked for behind the last one, then from the beginning.
size_t Land::Find(const DrawList::Thing& thing, size_t from) const
{
    const size_t count = m_Pieces.size();
    for (size_t at = from; at < from + count; ++at)
        if (m_Pieces[at % count].mesh == thing.mesh && m_Pieces[at % count].place == thing.place)
            return at % count;
    return count;
}

bool Land::Prepare(std::span<const DrawList::Thing> things)
{
    size_t next = 0;
    for (const auto& thing : things) {
        if (!IsShownLand(thing))
            continue;
        size_t found = Find(thing, next);
        if (found == m_Pieces.size()) {
            Build(things);
            return true;
        }
        next = found + 1;
    }
    return false;
}

void Land::Draw(std::span<const DrawList::Thing> things, WorldPicture::Counts& counts)
{
    std::vector<size_t> found;
    for (const auto& thing : things)
        found.push_back(Find(thing, found.empty() ? 0 : found.back() + 1));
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
