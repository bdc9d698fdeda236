#pragma once
#include "engine/math/Math.h"

// An upright rectangle in the coordinates of its owner.
struct Area {
    Vector2 min { 0 }, max { 0 };

    Vector2 Size() const { return max - min; }
    Vector2 Middle() const { return (min + max) * 0.5f; }
    bool Contains(Vector2 p) const { return p.x >= min.x && p.y >= min.y && p.x < max.x && p.y < max.y; }
    bool Overlaps(const Area& other) const
    {
        return min.x < other.max.x && min.y < other.max.y && max.x > other.min.x && max.y > other.min.y;
    }
    bool operator==(const Area&) const = default;
};
