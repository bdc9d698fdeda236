#include "game/world/BuildingPlacementSettings.h"

COMPONENT(BuildingPlacementSettings);

Fields BuildingPlacementSettings::Bound()
{
    return { FIELD(m_ScaffoldingOffset), FIELD(m_InitialRotation), FIELD(m_InitialScale),
        FIELD(m_ScaffoldingPositionOffset), FIELD(m_PositionOffset), FIELD(m_MaxHeight), FIELD(m_CenterHeight),
        FIELD(m_IconHeight), FIELD(m_BlocksNavigation), FIELD(m_Targetable), FIELD(m_ActualPositions) };
}
