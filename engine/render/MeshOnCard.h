#pragma once
#include "engine/render/GlObjects.h"
#include "engine/render/Material.h"
#include "engine/render/ModelMesh.h"

// A mesh as the graphics card reads it, with all that is to be drawn of it in this picture.
class MeshOnCard {
public:
    struct Instance {
        Vector4 x, y, z; // rows of its place
        std::array<uint8_t, 4> tint, opacityAndGlow;
        float top;

        Instance(const Matrix& place, const Material::Paint& paint);
    };

    explicit MeshOnCard(std::span<const ModelMesh::Corner> corners);

    void Draw(std::span<const Instance> instances);
    // Only some of its triangles, once.
    void DrawPart(const Instance& instance, int firstTriangle, int count);

    bool IsIdle() const { return m_Solid.empty() && m_Outlines.empty() && m_Clear.empty() && m_InFront.empty(); }
    std::vector<Instance> m_Solid, m_Outlines, m_Clear, m_InFront; // in the order in which they are drawn

    std::vector<ModelMesh::Corner> m_Corners; // each once
    std::vector<uint32_t> m_Indices;

private:
    GlMesh& OnCard();
    std::unique_ptr<GlMesh> m_Mesh; // null until it is drawn by itself
};
