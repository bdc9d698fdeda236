#include "game/troops/RoadWalk.h"
#include "engine/base/Random.h"
#include "game/troops/Heading.h"

namespace {
constexpr float ShortestPause = 2, LongestPause = 5, ShortestWalk = 10, LongestWalk = 20; // seconds
constexpr float Turning = 3; // radians a second
}

void RoadWalk::StartOn(Ref<TileDataRuntime> tile)
{
    m_CurrentTile = tile;
    m_NextTile = tile->GetRandomAdjacentTileRuntimeExcept(nullptr);
    m_NavigationProgress = 0;
    Pause(Random::Range(ShortestPause, LongestPause));
}

void RoadWalk::Pause(float seconds)
{
    m_IsWalking = false;
    m_StateDurationRemaining = seconds;
}

bool RoadWalk::Step(SceneObject& walker, float seconds, float haste)
{
    m_StateDurationRemaining -= seconds;
    if (!m_IsWalking) {
        if (m_StateDurationRemaining <= 0 && m_NextTile) {
            m_IsWalking = true;
            m_StateDurationRemaining = Random::Range(ShortestWalk, LongestWalk);
        }
        return m_IsWalking;
    }
    m_NavigationProgress += m_Speed * seconds * haste;
    if (m_NavigationProgress > 1) {
        auto next = m_NextTile->GetRandomAdjacentTileRuntimeExcept(m_CurrentTile);
        m_NavigationProgress = next ? std::min(m_NavigationProgress - 1, 1.0f) : 0;
        m_CurrentTile = std::exchange(m_NextTile, next);
        if (!next) { // a dead end: it stands there for a while and goes back
            m_NextTile = m_CurrentTile->GetRandomAdjacentTileRuntimeExcept(nullptr);
            walker.SetPosition(m_CurrentTile->m_GlobalPosition);
            m_IsWalking = false;
            return false;
        }
    }
    Vector3 from = m_CurrentTile->m_GlobalPosition, to = m_NextTile->m_GlobalPosition;
    walker.SetPosition(Math::Lerp(from, to, m_NavigationProgress));
    TurnTowards(walker, to - from, Turning * seconds);
    if (m_StateDurationRemaining < 0)
        Pause(Random::Range(ShortestPause, LongestPause));
    return m_IsWalking;
}
