#pragma once
#include "engine/base/Ref.h"
#include "engine/math/Colour.h"
#include <memory>
#include <vector>

class GlMesh;

// The triangles of one rigid part of a model. `Open` is worked out and the graphics card told when it is first drawn.
class ModelMesh : public Referable {
public:
    struct Corner {
        Vector3 position, normal;
        Colour colour; // alpha: share that no light changes
        float open = 1; // to the sky: 0 in a deep corner
    };

    ModelMesh();
    ~ModelMesh() override;

    void AddTriangle(const Corner& a, const Corner& b, const Corner& c); // clockwise seen from outside
    int TriangleCount() const { return int(m_Corners.size() / 3); }
    void Measure(); // after the last triangle

    std::vector<Corner> m_Corners; // three a triangle
    Vector3 m_Low { 0 }, m_High { 0 }; // bounds
};
