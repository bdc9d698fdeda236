#include "engine/render/Eye.h"
#include "engine/render/Camera.h"
#include "engine/render/ModelMesh.h"
#include "engine/ui/Screen.h"

Eye::Eye(const Matrix& view, const Matrix& projection)
    : viewProjection(projection * view)
{
    Matrix place = glm::inverse(view);
    position = Vector3(place[3]);
    right = Vector3(place[0]) / projection[0][0];
    up = Vector3(place[1]) / projection[1][1];
    forward = Vector3(place[2]) - right * projection[2][0] - up * projection[2][1];
    auto row = [&](int i) {
        return Vector4(viewProjection[0][i], viewProjection[1][i], viewProjection[2][i], viewProjection[3][i]);
    };
    Vector4 planes[] = { row(3) + row(0), row(3) - row(0), row(3) + row(1), row(3) - row(1), row(3) + row(2) };
    for (int i = 0; i < 5; ++i)
        sides[i] = planes[i] / glm::length(Vector3(planes[i]));
}

Eye Eye::Now()
{
    if (auto camera = Camera::Main())
        return { camera->View(), camera->Projection() };
    constexpr float Down = 45; // degrees
    Matrix place = Math::Place(Vector3(0), Math::Euler(Down, 0, 0), Vector3(1));
    return { glm::inverse(place), glm::perspective(1.0f, Screen::Size().x / Screen::Size().y, 1.0f, 2.0f) };
}

bool Eye::Sees(const Vector3& middle, float radius) const
{
    for (const Vector4& side : sides)
        if (glm::dot(Vector3(side), middle) + side.w < -radius)
            return false;
    return true;
}

bool Eye::Sees(const ModelMesh& mesh, const Matrix& place) const
{
    Vector3 middle = (mesh.m_Low + mesh.m_High) / 2.0f;
    float scale
        = std::max({ glm::length(Vector3(place[0])), glm::length(Vector3(place[1])), glm::length(Vector3(place[2])) });
    return Sees(Math::TransformPoint(place, middle), glm::distance(mesh.m_High, middle) * scale);
}
