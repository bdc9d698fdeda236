#include "engine/render/QuadMesh.h"

void QuadMesh::IndexUpTo(size_t quads)
{
    if (quads <= m_Indexed)
        return;
    m_Indexed = quads * 2;
    std::vector<uint32_t> indices;
    for (uint32_t quad = 0; quad < m_Indexed; ++quad)
        for (uint32_t corner : { 0, 1, 2, 0, 2, 3 })
            indices.push_back(quad * 4 + corner);
    m_Mesh.SetIndices(indices);
}

void QuadMesh::Draw(int first, int count) const
{
    constexpr int Most = 170; // longer calls are cut in the middle of a quad, which is no rectangle then
    for (int quad = 0; quad < count; quad += Most)
        m_Mesh.Draw((first + quad) * 6, std::min(count - quad, Most) * 6);
}
