#pragma once
#include "engine/ui/Pointer.h"

// On a model that answers a tap with nothing but a squeeze.
class SquashOnTap : public Component, public PointerTarget {
    void OnPointerDown(const PointerEvent&) override;
};
