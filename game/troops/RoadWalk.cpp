#include "game/troops/RoadWalk.h"
#include "engine/base/Random.h"
#include "game/troops/Heading.h"

namespace {
constexpr float ShortestPause = 2, LongestPause = 5, ShortestWalk = 10, LongestWalk = 20; // seconds
constexpr float Turning = 3; // radians a second
constexpr float LeftLane = 0.04f, RightLane = 0.22f, SideStep = 0.3f; // units, units a second
}

void RoadWalk::Place::Take(Ref<TileDataRuntime> tile)
{
    if (m_Tile)
        --m_Tile->m_Walkers;
    m_Tile = std::move(tile);
    if (m_Tile)
        ++m_Tile->m_Walkers;
}

Ref<TileDataRuntime> RoadWalk::ChooseNext(const Ref<TileDataRuntime>& notThis) const
{
    auto ways = m_CurrentTile->GetAdjacentTileRuntimes();
    std::erase(ways, notThis);
    int fewest = INT_MAX;
    for (const auto& tile : ways)
        fewest = std::min(fewest, tile->m_Walkers);
    std::erase_if(ways, [&](auto& tile) { return tile->m_Walkers > fewest; });
    return ways.empty() ? nullptr : ways[size_t(Random::Range(0, int(ways.size())))];
}

void RoadWalk::StartOn(Ref<TileDataRuntime> tile)
{
    m_CurrentTile = tile;
    m_NextTile = ChooseNext(nullptr);
    m_Place.Take(tile);
    m_NavigationProgress = 0;
    m_Aside = Vector3(0);
    m_Lane = Random::Range(LeftLane, RightLane);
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
        auto last = std::exchange(m_CurrentTile, m_NextTile);
        m_NextTile = ChooseNext(last);
        m_NavigationProgress = m_NextTile ? std::min(m_NavigationProgress - 1, 1.0f) : 0;
        if (!m_NextTile) { // a dead end: it stands there for a while and goes back
            m_NextTile = last;
            m_IsWalking = false;
        }
        m_Place.Take(m_NextTile);
    }
    Vector3 from = m_CurrentTile->m_GlobalPosition, to = m_NextTile->m_GlobalPosition;
    Vector3 way = Math::Normalize(to - from);
    if (m_IsWalking) {
        m_Aside = Math::MoveTowards(m_Aside, Vector3(way.z, 0, -way.x) * m_Lane, SideStep * seconds * haste);
        TurnTowards(walker, way, Turning * seconds);
    }
    walker.SetPosition(Math::Lerp(from, to, m_NavigationProgress) + m_Aside);
    if (m_IsWalking && m_StateDurationRemaining < 0)
        Pause(Random::Range(ShortestPause, LongestPause));
    return m_IsWalking;
}
