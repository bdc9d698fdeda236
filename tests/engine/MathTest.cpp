#include "engine/math/Math.h"
#include <gtest/gtest.h>

namespace {

void ExpectNear(const Vector3& a, const Vector3& b)
{
    for (int i = 0; i < 3; ++i)
        EXPECT_NEAR(a[i], b[i], 1e-4f);
}

TEST(Math, TurnsClockwiseSeenFromAboveInALeftHandedWorld)
{
    ExpectNear(Math::Euler(0, 90, 0) * Vector3(0, 0, 1), { 1, 0, 0 });
    ExpectNear(Math::Euler(90, 0, 0) * Vector3(0, 0, 1), { 0, -1, 0 });
    ExpectNear(Math::LookRotation({ 1, 0, 0 }) * Vector3(0, 0, 1), { 1, 0, 0 });
    for (Vector3 angles : { Vector3(10, 20, 30), Vector3(300, 250, 5), Vector3(0, 180, 0) })
        ExpectNear(
            Math::Euler(Math::ToEuler(Math::Euler(angles))) * Vector3(1, 2, 3), Math::Euler(angles) * Vector3(1, 2, 3));
}

TEST(Math, ZeroVectorsAndOppositeDirectionsGiveNoNan)
{
    const Vector3 zero(0), up(0, 1, 0);
    ExpectNear(Math::Normalize(zero), zero);
    ExpectNear(Math::LookRotation(zero) * up, up);
    ExpectNear(Math::LookRotation(up) * Vector3(0, 0, 1), up);
    ExpectNear(Math::FromTo(up, -up) * up, -up);
    ExpectNear(Math::FromTo(zero, up) * up, up);
    EXPECT_NEAR(glm::length(Math::RotateTowards(up, -up, 0.5f, 0)), 1, 1e-4f);
    EXPECT_NEAR(Math::Angle(up, Math::RotateTowards(up, -up, 0.5f, 0)), 0.5f * Math::RadiansToDegrees, 1e-2f);
}

}
