#include "engine/render/Camera.h"
#include "engine/ui/Screen.h"

COMPONENT(Camera);

Ref<Camera> Camera::Main()
{
    return s_All.empty() ? nullptr : s_All.front();
}

void Camera::OnEnable()
{
    s_All.push_back(this);
}
void Camera::OnDisable()
{
    std::erase(s_All, this);
}

Matrix Camera::View() const
{
    return glm::inverse(Math::Place(Object().Position(), Object().Rotation(), Vector3(1)));
}

Matrix Camera::Projection(float aspect) const
{
    Matrix projection = glm::perspective(m_FieldOfView * Math::DegreesToRadians, aspect, m_Near, m_Far);
    constexpr float LeastAspect = 9 / 16.0f; // narrower screens see as far to the sides as this one
    float narrowing = std::min(aspect / LeastAspect, 1.0f);
    projection[0][0] *= narrowing;
    projection[1][1] *= narrowing;
    projection[2][0] += 2 * m_Shift.x; // before the division by the depth, which is positive in front
    projection[2][1] += 2 * m_Shift.y;
    return projection;
}

Vector3 Camera::WorldToScreen(const Vector3& point) const
{
    const Vector2 size = Screen::Size();
    Vector4 seen = View() * Vector4(point, 1);
    Vector4 drawn = Projection(size.x / size.y) * seen;
    float depth = std::abs(seen.z) < 1e-6f ? 1e-6f : seen.z;
    return { (drawn.x / depth + 1) / 2 * size.x, (drawn.y / depth + 1) / 2 * size.y, seen.z };
}

Ray Camera::ScreenToRay(const Vector2& pixel) const
{
    const Vector2 size = Screen::Size();
    Matrix projection = Projection(size.x / size.y);
    Vector2 part = pixel / size * 2.0f - 1.0f;
    Vector3 direction { (part.x - projection[2][0]) / projection[0][0], (part.y - projection[2][1]) / projection[1][1],
        1 };
    return { Object().Position(), Math::Normalize(Object().Rotation() * direction) };
}
