#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

// On every building: a tap in edit mode picks it up.
class Building_InteractionScript : public Component, public PointerTarget {
public:
    void OnPointerClick(const PointerEvent& event) override;
};
