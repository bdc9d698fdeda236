#pragma once
#include "engine/ui/Pointer.h"

// What hears presses on a troop. Who builds or sinks ships means what lies behind it.
class PressedTroop : public PointerTarget {
public:
    int PointerWants() const override;
};
