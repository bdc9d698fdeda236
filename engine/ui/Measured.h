#pragma once

// A component that knows how large its content is; a Rect with m_Fit takes its size from it.
class Measured {
public:
    virtual ~Measured() = default;
    // Axis 0 is the width, 1 the height at that width.
    virtual float Measure(int axis, float width) const = 0;
};
