#pragma once
#include "engine/math/Math.h"
#include <vector>

// A curve through points (time, value), smooth between them. Before the first and after the last it is flat.
struct Curve {
    std::vector<Vector2> m_Points;

    float Evaluate(float time) const;
    bool operator==(const Curve&) const = default;
};
