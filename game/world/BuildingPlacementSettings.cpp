/*
 * Turns a building by some degrees about its upright axis, on top of the rotation it has, then
 * sets it down.
 */
#include "game/world/BuildingPlacementSettings.h"

COMPONENT(BuildingPlacementSettings);

Fields BuildingPlacementSettings::Bound()
{
    return { FIELD(m_ScaffoldingOffset), FIELD(m_InitialRotation), FIELD(m_InitialScale),
        FIELD(m_ScaffoldingPositionOffset), FIELD(m_PositionOffset), FIELD(m_MaxHeight), FIELD(m_CenterHeight),
        FIELD(m_IconHeight), FIELD(m_BlocksNavigation), FIELD(m_Targetable), FIELD(m_ActualPositions) };
}

void BuildingPlacementSettings::Apply(const Vector3& position, float degrees)
{
    // Rotations add up: from 0, the first 30 and one side of 60 make 90.
    Quaternion rotation = Object().Rotation() * Math::Euler(0, degrees, 0);
    Object().SetRotation(rotation);
    // The offset is turned with the new rotation, so it stays fixed in the building's frame.
    Object().SetPosition(position + rotation * m_PositionOffset);
}
