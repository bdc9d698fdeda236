#pragma once
#include "engine/ui/Pointer.h"

// On troops and buildings: a tap lets the camera follow them while pictures are taken.
class FollowTargetScript : public Component, public PointerTarget {
public:
    void FollowThis();

private:
    int PointerWants() const override;
    void OnPointerClick(const PointerEvent& event) override
    {
        if (event.isTap)
            FollowThis();
    }
};
