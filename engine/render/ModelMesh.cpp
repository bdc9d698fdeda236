#include "engine/render/ModelMesh.h"
#include "engine/render/MeshOnCard.h"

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
