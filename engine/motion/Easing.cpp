#include "engine/motion/Easing.h"
#include <algorithm>

float Ease(Easing easing, float part)
{
    float t = std::clamp(part, 0.0f, 1.0f);
    auto back = [](float t) { return t * t * (2.70158f * t - 1.70158f); }; // a tenth too far
    switch (easing) {
    case Easing::Linear:
        return t;
    case Easing::In:
        return t * t;
    case Easing::Out:
        return t * (2 - t);
    case Easing::InOut:
        return t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
    case Easing::InCubic:
        return t * t * t;
    case Easing::OutQuartic:
        return 1 - (1 - t) * (1 - t) * (1 - t) * (1 - t);
    case Easing::InBack:
        return back(t);
    case Easing::OutBack:
        return 1 - back(1 - t);
    case Easing::Step:
        return t < 1 ? 0.0f : 1.0f;
    }
    return t;
}
