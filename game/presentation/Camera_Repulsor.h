#pragma once
#include "engine/scene/Component.h"

// A sphere that the island camera and the pirates' aim keep out of.
class Camera_Repulsor : public Component {
public:
    Fields Bound() override { return { FIELD(m_RepulseRadius) }; }

    bool NeedsToRepulse(const Vector3& position) const;
    Vector3 GetRepulsionVector(const Vector3& position) const; // puts the position onto the sphere

    float m_RepulseRadius = 0;

private:
    void OnStart() override;
    void OnDestroy() override;
};
