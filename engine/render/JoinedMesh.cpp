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
    for (size_t i = 0; i < mesh.m_Indices.size(); i += 3) {
        std::span triangle(&mesh.m_Indices[i], 3);
        Vector3 a = m_Corners[triangle[0]].place, b = m_Corners[triangle[1]].place, c = m_Corners[triangle[2]].place;
        if (glm::dot(glm::cross(b - a, c - a), a - eye) > 0)
            continue; // seen from behind
        for (uint32_t index : triangle) {
            Corner& corner = m_Corners[index];
            if (corner.vertex == Unused) {
                corner.vertex = uint32_t(m_Vertices.size());
                AddVertex(mesh.m_Corners[index], corner.place, instance);
            }
            m_Indices.push_back(corner.vertex);
        }
    }
}

void JoinedMesh::AddVertex(const ModelMesh::Corner& corner, const Vector3& place, const MeshOnCard::Instance& instance)
{
    Vector3 normal = corner.normal;
    normal = { glm::dot(Vector3(instance.x), normal), glm::dot(Vector3(instance.y), normal),
        glm::dot(Vector3(instance.z), normal) };
    constexpr float Least = 1e-12f; // what grows from nothing has no normals yet
    normal = normal * (127.5f / std::max(glm::length(normal), Least)) + 128.0f;
    m_Vertices.push_back({ place, { uint8_t(normal.x), uint8_t(normal.y), uint8_t(normal.z), corner.open },
        corner.colourAndGlow, instance.tint, instance.opacityAndGlow,
        instance.top - corner.position.y + place.y }); // is measured from its own foot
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
