/*
 * Logs a move once the object is at least 0.00001 away from the last position kept; smaller steps
 * don't update that position, so slow drift adds up until it shows.
 */
#include "game/tools/DebugTrackTransformChange.h"

COMPONENT(DebugTrackTransformChange);

void DebugTrackTransformChange::OnUpdate()
{
    constexpr float Still = 1e-5f;
    if (glm::distance(Object().Position(), m_CurrentPos) < Still)
        return;
    m_CurrentPos = Object().Position();
    Log::Info("DebugTrackTransformChange: Position Changed");
}
