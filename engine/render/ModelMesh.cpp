#include "engine/render/ModelMesh.h"
#include "engine/render/MeshOnCard.h"

ModelMesh::Normal::Normal(const Vector3& normal)
    : x(ToByte(normal.x / 2 + 0.5f))
    , y(ToByte(normal.y / 2 + 0.5f))
    , z(ToByte(normal.z / 2 + 0.5f))
{
}

ModelMesh::ModelMesh() = default;
ModelMesh::~ModelMesh() = default;

void ModelMesh::Measure()
{
    m_Corners.shrink_to_fit();
    m_Low = m_High = m_Corners.empty() ? Vector3(0) : m_Corners.front().position;
    for (const Corner& corner : m_Corners) {
        m_Low = glm::min(m_Low, corner.position);
        m_High = glm::max(m_High, corner.position);
    }
}
