#pragma once
#include "engine/render/MeshOnCard.h"

// All that is seen once or twice in a picture, such as the parts of fifty different figures, drawn in one call: each
// call costs as much as hundreds of triangles.
class JoinedMesh {
public:
    JoinedMesh();

    static bool IsFor(const MeshOnCard& mesh, size_t count);
    // Without the triangles that turn their backs to the eye.
    void Add(const MeshOnCard& mesh, const MeshOnCard::Instance& instance, const Vector3& eye);
    bool Draw(); // what was added since the last time; false where that is nothing

private:
    struct Vertex { // in the world, with what an instance has of its own
        Vector3 position;
        std::array<uint8_t, 4> normalAndOpen, colourAndGlow, tint, opacityAndGlow;
        float top;
    };
    struct Corner { // of the mesh that is being added
        Vector3 place;
        uint32_t vertex;
    };
    std::vector<Corner> m_Corners;
    std::vector<Vertex> m_Vertices;
    std::vector<uint32_t> m_Indices;
    GlMesh m_Mesh;
};
