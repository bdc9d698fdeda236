#include "engine/math/Math.h"

namespace {
constexpr float Tiny = 1e-6f;

Vector3 AnyNormalTo(const Vector3& v)
{
    Vector3 side = glm::cross(v, Vector3(0, 1, 0));
    return Math::Normalize(glm::dot(side, side) > Tiny ? side : glm::cross(v, Vector3(1, 0, 0)));
}
}

namespace Math {

Vector3 Normalize(const Vector3& v)
{
    float length = glm::length(v);
    return length > 1e-12f ? v / length : Vector3(0);
}

Vector2 Normalize(const Vector2& v)
{
    float length = glm::length(v);
    return length > 1e-12f ? v / length : Vector2(0);
}

Vector3 MoveTowards(const Vector3& from, const Vector3& to, float step)
{
    Vector3 way = to - from;
    float length = glm::length(way);
    return length <= step || length == 0 ? to : from + way / length * step;
}

Vector3 RotateTowards(const Vector3& from, const Vector3& to, float radians, float lengthStep)
{
    float fromLength = glm::length(from), toLength = glm::length(to);
    if (fromLength < Tiny || toLength < Tiny)
        return MoveTowards(from, to, lengthStep);
    Vector3 a = from / fromLength, b = to / toLength;
    float length = MoveTowards(fromLength, toLength, lengthStep);
    float angle = std::acos(std::clamp(glm::dot(a, b), -1.0f, 1.0f));
    if (angle <= radians)
        return b * length;
    Vector3 axis = glm::cross(a, b);
    axis = glm::dot(axis, axis) > 1e-10f ? Normalize(axis) : AnyNormalTo(a);
    return glm::angleAxis(radians, axis) * a * length;
}

float Angle(const Vector3& from, const Vector3& to)
{
    return std::acos(std::clamp(glm::dot(Normalize(from), Normalize(to)), -1.0f, 1.0f)) * RadiansToDegrees;
}

Quaternion Euler(float x, float y, float z)
{
    return AngleAxis(y, { 0, 1, 0 }) * AngleAxis(x, { 1, 0, 0 }) * AngleAxis(z, { 0, 0, 1 });
}

Vector3 ToEuler(const Quaternion& q)
{
    // The inverse of y * x * z; straight up and down the turn about z is given to y.
    float sinX = std::clamp(2 * (q.w * q.x - q.y * q.z), -1.0f, 1.0f);
    Vector3 angles;
    angles.x = std::asin(sinX);
    if (std::abs(sinX) > 0.99999f) {
        angles.y = 2 * std::atan2(q.y, q.w);
        angles.z = 0;
    } else {
        angles.y = std::atan2(2 * (q.w * q.y + q.x * q.z), 1 - 2 * (q.x * q.x + q.y * q.y));
        angles.z = std::atan2(2 * (q.w * q.z + q.x * q.y), 1 - 2 * (q.x * q.x + q.z * q.z));
    }
    angles *= RadiansToDegrees;
    for (int i = 0; i < 3; ++i)
        if (angles[i] < 0)
            angles[i] += 360;
    return angles;
}

Quaternion AngleAxis(float degrees, const Vector3& axis)
{
    Vector3 unit = Normalize(axis);
    return unit == Vector3(0) ? glm::identity<Quaternion>() : glm::angleAxis(degrees * DegreesToRadians, unit);
}

Quaternion LookRotation(const Vector3& forward, const Vector3& up)
{
    Vector3 z = Normalize(forward);
    if (z == Vector3(0))
        return glm::identity<Quaternion>();
    Vector3 x = glm::cross(up, z);
    x = glm::dot(x, x) > Tiny * Tiny ? Normalize(x) : AnyNormalTo(z);
    return glm::normalize(glm::quat_cast(glm::mat3(x, glm::cross(z, x), z)));
}

Quaternion FromTo(const Vector3& from, const Vector3& to)
{
    Vector3 a = Normalize(from), b = Normalize(to);
    if (a == Vector3(0) || b == Vector3(0))
        return glm::identity<Quaternion>();
    float cosine = glm::dot(a, b);
    if (cosine < -0.999999f)
        return glm::angleAxis(Pi, AnyNormalTo(a));
    return glm::normalize(Quaternion(1 + cosine, glm::cross(a, b)));
}

Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float degrees)
{
    float angle = 2 * std::acos(std::min(std::abs(glm::dot(from, to)), 1.0f)) * RadiansToDegrees;
    return angle <= degrees ? to : glm::slerp(from, to, degrees / angle);
}

Matrix Place(const Vector3& position, const Quaternion& rotation, const Vector3& scale)
{
    Matrix m = glm::mat4_cast(rotation);
    m[0] *= scale.x;
    m[1] *= scale.y;
    m[2] *= scale.z;
    m[3] = Vector4(position, 1);
    return m;
}

}
