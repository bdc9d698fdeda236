#pragma once
#include "engine/ui/Pointer.h"

// Stands in for the way to a new island: a press ends it with a message.
class UI_PlaceholderPrestige : public Component, public PointerTarget {
private:
    void OnPointerDown(const PointerEvent& event) override;
};
