#pragma once
#include "engine/ui/Pointer.h"

// On what answers a tap with nothing but a squeeze.
class SquashOnTap : public Component, public PointerTarget {
    void OnPointerDown(const PointerEvent&) override;
};
