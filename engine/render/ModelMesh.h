#pragma once
#include "engine/base/Ref.h"
#include "engine/math/Colour.h"
#include <memory>
#include <vector>

// The triangles of one rigid part of a model.
class ModelMesh : public Referable {
public:
    struct Corner {
        Vector3 position, normal;
        Colour colour; // alpha: share that no light changes
        float open = 1; // to the sky; 0 in a deep corner
    };

    ModelMesh();
    ~ModelMesh() override;

    int TriangleCount() const { return int(m_Corners.size() / 3); }
    void Measure(); // after the last triangle

    std::vector<Corner> m_Corners; // three a triangle, clockwise seen from outside; `open` comes when first drawn
    Vector3 m_Low { 0 }, m_High { 0 }; // bounds
    std::unique_ptr<class MeshOnCard> m_OnCard; // null until it is first drawn
};
