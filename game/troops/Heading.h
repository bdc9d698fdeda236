#pragma once
#include "engine/scene/Component.h"

// Math::Heading in radians.
inline float HeadingOf(const Vector3& way)
{
    return Math::Heading(way) * Math::DegreesToRadians;
}

// Turns a figure that stays upright, by `most` radians at the most.
inline void TurnTowards(SceneObject& figure, const Vector3& way, float most)
{
    if (way.x == 0 && way.z == 0)
        return;
    constexpr float Same = 1e-3f;
    float own = HeadingOf(figure.Forward()), missing = std::remainder(HeadingOf(way) - own, 2 * Math::Pi);
    if (std::abs(missing) < Same)
        return;
    own += std::clamp(missing, -most, most);
    figure.SetRotation(Math::Euler(0, own * Math::RadiansToDegrees, 0));
}
