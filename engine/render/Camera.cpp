#include "engine/render/Camera.h"

COMPONENT(Camera);

bool Ray::FindGround(Vector3& point) const
{
    float distance = -origin.y / direction.y;
    if (direction.y == 0 || distance < 0)
        return false;
    point = At(distance);
    return true;
}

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

// What the view shows, spread over the window around it.
Matrix Camera::Projection() const
{
    constexpr float UsualAspect = 9 / 16.0f; // narrower views see as far to the sides as this one
    constexpr float Nearest = 1.6f; // a broader view comes so near in a wide window
    const Area view = Screen::AreaOf(m_On);
    float aspect = view.Size().x / view.Size().y;
    float nearness = std::min(aspect / UsualAspect, Screen::IsWide() ? Nearest : 1.0f);
    Vector2 part = view.Size() / Screen::Size(), middle = view.Middle() / Screen::Size() * 2.0f - 1.0f;
    Matrix projection = glm::perspective(m_FieldOfView * Math::DegreesToRadians, aspect, m_Near, m_Far);
    for (int axis : { 0, 1 }) {
        projection[axis][axis] *= nearness * part[axis];
        projection[2][axis] = 2 * m_Shift[axis] * part[axis] + middle[axis]; // divided by the depth later
    }
    return projection;
}

Vector3 Camera::WorldToScreen(const Vector3& point) const
{
    Vector4 seen = View() * Vector4(point, 1);
    Vector4 drawn = Projection() * seen;
    float depth = std::abs(seen.z) < 1e-6f ? 1e-6f : seen.z;
    return { (Vector2(drawn) / depth + 1.0f) * 0.5f * Screen::Size(), seen.z };
}

Ray Camera::ScreenToRay(const Vector2& pixel) const
{
    Matrix projection = Projection();
    Vector2 part = pixel / Screen::Size() * 2.0f - 1.0f;
    Vector3 direction { (part.x - projection[2][0]) / projection[0][0], (part.y - projection[2][1]) / projection[1][1],
        1 };
    return { Object().Position(), Math::Normalize(Object().Rotation() * direction) };
}
