#pragma once
#include "engine/scene/Component.h"

// A sphere that flyers keep out of. Pirates carry one with them.
class AI_AirRepulsor : public Component {
public:
    bool NeedsToRepulse(const Vector3& position) const; // its surface is outside
    Vector3 GetRepulsionVector(const Vector3& position) const; // moves the position onto the surface

    float m_RepulseRadius = 2.5f;

private:
    Fields Bound() override { return { FIELD(m_RepulseRadius) }; }
    void OnStart() override;
    void OnDestroy() override;
};
