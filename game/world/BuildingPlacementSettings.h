#pragma once
#include "engine/scene/Component.h"

// On every building template: how the building stands on its tiles.
class BuildingPlacementSettings : public Component {
public:
    Fields Bound() override;

    float m_ScaffoldingOffset = 0; // degrees added to the first rotation for effects
    float m_InitialRotation = 30;
    float m_InitialScale = 100; // at rest
    Vector3 m_ScaffoldingPositionOffset { 0 }; // of effects, in the building's frame
    Vector3 m_PositionOffset { 0 };
    float m_MaxHeight = 0; // shown of it while it is under construction
    float m_CenterHeight = 0.3f, m_IconHeight = 0.5f;
    bool m_BlocksNavigation = true, m_Targetable = false;
    std::vector<Vector3> m_ActualPositions; // one offset for each tile it covers, at most seven
};
