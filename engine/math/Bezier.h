#pragma once
#include "engine/math/Math.h"

namespace Bezier {
// From p0 at t 0 to p3 at t 1; it leaves towards p1 and arrives from p2.
inline Vector3 CubicBezier(const Vector3& p0, const Vector3& p1, const Vector3& p2, const Vector3& p3, float t)
{
    float left = 1 - t;
    return left * left * left * p0 + 3 * left * left * t * p1 + 3 * left * t * t * p2 + t * t * t * p3;
}
}
