#pragma once
#include "engine/render/GlObjects.h"

// Rectangles of four corners each. Drivers without a graphics card know them as such: see FlatFrame.
class QuadMesh {
public:
    QuadMesh(std::initializer_list<GlAttribute> attributes)
        : m_Mesh(attributes)
    {
    }
    template <class Corner> void Set(const std::vector<Corner>& corners)
    {
        m_Mesh.SetVertices(std::as_bytes(std::span(corners)), true);
        IndexUpTo(corners.size() / 4);
    }
    void Draw(int first, int count) const;

private:
    void IndexUpTo(size_t quads);

    GlMesh m_Mesh;
    size_t m_Indexed = 0;
};
