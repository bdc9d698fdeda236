#pragma once
#include <algorithm>
#include <cmath>
#define GLM_FORCE_LEFT_HANDED
#define GLM_FORCE_XYZW_ONLY
#define GLM_ENABLE_EXPERIMENTAL
#include <glm/glm.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

// The world is left-handed: x right, y up, z forward. A heading turns clockwise seen from above.
using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Quaternion = glm::quat;
using Matrix = glm::mat4;

namespace Math {
inline constexpr float Pi = 3.14159265f;
inline constexpr float DegreesToRadians = 0.0174532924f;
inline constexpr float RadiansToDegrees = 57.29578f;
// Of a way over the ground, in degrees: 0 along +z, clockwise seen from above.
inline float Heading(const Vector3& way)
{
    return std::atan2(way.x, way.z) * RadiansToDegrees;
}

inline float Clamp01(float value)
{
    return std::clamp(value, 0.0f, 1.0f);
}
// The factor is clamped to 0..1.
template <class T> T Lerp(const T& from, const T& to, float factor)
{
    return from + (to - from) * Clamp01(factor);
}
inline float MoveTowards(float from, float to, float step)
{
    return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from);
}

// None of these ever gives NaN: the zero vector stays zero, and a rotation that can't be told is the identity.
Vector3 Normalize(const Vector3& v);
Vector2 Normalize(const Vector2& v);
Vector3 MoveTowards(const Vector3& from, const Vector3& to, float step);
// Turns a direction towards another by at most `radians`, its length moving by at most `lengthStep`.
Vector3 RotateTowards(const Vector3& from, const Vector3& to, float radians, float lengthStep);
float Angle(const Vector3& from, const Vector3& to); // degrees

// Degrees about x, y and z, applied z first, then x, then y.
Quaternion Euler(float x, float y, float z);
inline Quaternion Euler(const Vector3& degrees)
{
    return Euler(degrees.x, degrees.y, degrees.z);
}
Vector3 ToEuler(const Quaternion& rotation); // each in 0..360
Quaternion AngleAxis(float degrees, const Vector3& axis);
Quaternion LookRotation(const Vector3& forward, const Vector3& up = { 0, 1, 0 });
Quaternion FromTo(const Vector3& from, const Vector3& to);
Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float degrees);
inline Vector3 Forward(const Quaternion& rotation)
{
    return rotation * Vector3(0, 0, 1);
}

Matrix Place(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
inline Vector3 TransformPoint(const Matrix& m, const Vector3& point)
{
    return Vector3(m * Vector4(point, 1));
}
inline Vector3 TransformDirection(const Matrix& m, const Vector3& v)
{
    return Vector3(m * Vector4(v, 0));
}
}
