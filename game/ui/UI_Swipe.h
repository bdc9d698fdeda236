#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

// A finger that wipes over a widget to one side. What was pressed there isn't clicked then.
class UI_Swipe : public Component, public PointerTarget {
public:
    Event<int> Swiped; // 1 to what lies on the right, -1 on the left

private:
    int PointerWants() const override { return Drags; }
    void OnDragEnd(const PointerEvent& event) override;
};
