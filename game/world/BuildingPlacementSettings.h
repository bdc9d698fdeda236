#pragma once
#include "engine/scene/Component.h"

// On every building template: how the building stands on its tiles.
class BuildingPlacementSettings : public Component {
public:
    Fields Bound() override;
    // Puts the building there and turns it, by its first rotation or by a side of its tile.
    void ApplyInitialRotationToBuilding(const Vector3& position) { Apply(position, m_InitialRotation); }
    void ApplyRotationToBuilding(const Vector3& position) { Apply(position, 60); }

    float m_ScaffoldingOffset = 0; // degrees added to the first rotation for effects
    float m_InitialRotation = 30;
    float m_InitialScale = 100; // at rest
    Vector3 m_ScaffoldingPositionOffset { 0 }; // of effects, in the building's frame
    Vector3 m_PositionOffset { 0 };
    float m_MaxHeight = 0; // shown of it while it is under construction
    float m_CenterHeight = 0.3f, m_IconHeight = 0.5f;
    bool m_BlocksNavigation = true, m_Targetable = false;
    std::vector<Vector3> m_ActualPositions; // one offset for each tile it covers, at most seven

private:
    void Apply(const Vector3& position, float degrees);
};
