#include "engine/render/JoinedMesh.h"

JoinedMesh::JoinedMesh()
    : m_Mesh({ { 3 }, { 4, true }, { 4, true }, { 4, false, true }, { 4, false, true }, { 4, false, true }, { 4, true },
          { 4, true }, { 1 } })
{
    MeshOnCard::Instance world { Matrix(1), {} };
    m_Mesh.SetInstances(std::as_bytes(std::span(&world.x, 3)));
}

bool JoinedMesh::IsFor(const MeshOnCard& mesh, size_t count)
{
    constexpr size_t MostCorners = 2000; // more are placed faster by the graphics card
    return mesh.m_Corners.size() * count <= MostCorners;
}

void JoinedMesh::Add(const MeshOnCard& mesh, const MeshOnCard::Instance& instance, const Vector3& eye)
{
    constexpr uint32_t Unused = ~0u;
    m_Corners.clear();
    for (const auto& corner : mesh.m_Corners) {
        Vector4 point(corner.position, 1);
        Vector3 place { glm::dot(instance.x, point), glm::dot(instance.y, point), glm::dot(instance.z, point) };
        m_Corners.push_back({ place, Unused });
    }

    // Of a normal only its direction counts: one factor for all of them keeps them within their bytes. The mesh's own,
    // from bytes too, may be a little longer than 1.
    constexpr float Longest = 126, Least = 1e-12f; // what grows from nothing has no normals yet
    Vector3 x(instance.x), y(instance.y), z(instance.z);
    float factor = Longest / std::max({ glm::length(x), glm::length(y), glm::length(z), Least });
    glm::mat3 turn = glm::transpose(glm::mat3(x, y, z)) * factor;

    for (size_t i = 0; i < mesh.m_Indices.size(); i += 3) {
        std::span triangle(&mesh.m_Indices[i], 3);
        Vector3 a = m_Corners[triangle[0]].place, b = m_Corners[triangle[1]].place, c = m_Corners[triangle[2]].place;
        if (glm::dot(glm::cross(b - a, c - a), a - eye) > 0)
            continue; // seen from behind
        for (uint32_t index : triangle) {
            auto& [place, vertex] = m_Corners[index];
            if (vertex == Unused) {
                vertex = uint32_t(m_Vertices.size());
                const auto& corner = mesh.m_Corners[index];
                Vector3 normal = turn * Vector3(corner.normal) + 128.0f;
                m_Vertices.push_back({ place, { uint8_t(normal.x), uint8_t(normal.y), uint8_t(normal.z), corner.open },
                    corner.colourAndGlow, instance.tint, instance.opacityAndGlow,
                    instance.top - corner.position.y + place.y }); // is measured from its own foot
            }
            m_Indices.push_back(vertex);
        }
    }
}

bool JoinedMesh::Draw()
{
    if (m_Indices.empty())
        return false;
    m_Mesh.SetVertices(std::as_bytes(std::span(m_Vertices)), true);
    m_Mesh.SetIndices(m_Indices, true);
    m_Mesh.Draw();
    m_Vertices.clear();
    m_Indices.clear();
    return true;
}
