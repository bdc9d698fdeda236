#pragma once
#include "engine/scene/Component.h"

// A sphere that others keep out of; each kind is listed with the AIManager for those who heed it.
class Repulsor : public Component {
public:
    using List = std::vector<Ref<Repulsor>>;

    bool NeedsToRepulse(const Vector3& position) const; // it lies inside
    Vector3 GetRepulsionVector(const Vector3& position) const; // moves the position onto the surface
    // The point, moved out of one sphere after the other. Nobody is pushed by his own.
    static Vector3 OutOf(const List& repulsors, Vector3 point, const SceneObject* own = nullptr);

    float m_RepulseRadius = 2.5f;

protected:
    Fields Bound() override { return { FIELD(m_RepulseRadius) }; }
    void OnStart() override;
    void OnDestroy() override;
    virtual List& Others() const = 0;
};
