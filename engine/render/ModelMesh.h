#pragma once
#include "engine/base/Ref.h"
#include "engine/math/Colour.h"
#include <memory>
#include <vector>

// A part of one, as the graphics card reads it.
inline uint8_t ToByte(float part)
{
    return uint8_t(Math::Clamp01(part) * 255 + 0.5f);
}

// The triangles of one rigid part of a model.
class ModelMesh : public Referable {
public:
    struct Normal {
        uint8_t x, y, z;

        Normal(const Vector3& normal);
        operator Vector3() const { return Vector3(x, y, z) * (2 / 255.0f) - 1.0f; }
    };
    struct Corner { // laid out as the graphics card reads it
        Vector3 position;
        Normal normal;
        uint8_t open = 255; // to the sky; 0 in a deep corner
        std::array<uint8_t, 4> colourAndGlow; // glow: share that no light changes
    };

    ModelMesh();
    ~ModelMesh() override;

    int TriangleCount() const { return int(m_Corners.size() / 3); }
    void Measure(); // after the last triangle

    std::vector<Corner> m_Corners; // three a triangle, clockwise seen from outside; `open` comes when first drawn
    Vector3 m_Low { 0 }, m_High { 0 }; // bounds
    std::unique_ptr<class MeshOnCard> m_OnCard; // null until it is first drawn
};
