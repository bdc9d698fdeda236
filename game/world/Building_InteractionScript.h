#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

// On every building: a tap squeezes it and lets those inside speak; in edit mode it is picked up.
class Building_InteractionScript : public Component, public PointerTarget {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
};
