#include "game/troops/RoadWalk.h"
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "game/troops/Heading.h"

namespace {
constexpr float ShortestPause = 2, LongestPause = 5, ShortestWalk = 10, LongestWalk = 20; // seconds
constexpr float Turning = 3; // radians a second
constexpr float LeftLane = 0.12f, RightLane = 0.24f, SideStep = 0.35f; // units, units a second
constexpr float Breadth = 0.4f, Length = 0.5f; // that each takes

// How far from its middle the road reaches: between two tiles it is narrow.
float HalfWidth(float progress)
{
    constexpr float Widest = 0.36f, Narrowest = 0.2f, Rise = 0.48f;
    return std::min(Narrowest + Rise * std::abs(progress - 0.5f), Widest);
}

// What one may step aside from the road's middle. Beside the HQ, whose towers reach up to there, all walk on the outer
// half.
Vector3 KeepOffHQ(const Vector3& middle, const Vector3& aside, float width)
{
    constexpr float Beside = 1.8f; // from the island's centre
    if (glm::length(Vector2(middle.x, middle.z)) > Beside)
        return aside;
    Vector3 outwards = Math::Normalize({ middle.x, 0, middle.z });
    return aside + outwards * (width - glm::dot(aside, outwards)) / 2.0f;
}
}

// ---- Others

void RoadWalk::StandOn(const Ref<TileDataRuntime>& tile)
{
    if (tile == m_Tile)
        return;
    if (m_Tile)
        RemoveFirst(m_Tile->m_Walkers, static_cast<const RoadWalk*>(this));
    m_Tile = tile;
    if (m_Tile)
        m_Tile->m_Walkers.push_back(this);
}

Vector3 RoadWalk::FindRoom(const TileDataRuntime& tile)
{
    constexpr int Looks = 8;
    constexpr float Widest = 0.32f;
    Vector3 best = tile.m_GlobalPosition;
    float most = -1;
    for (int i = 0; i < Looks && most < Breadth; ++i) {
        float angle = Random::Range(0.0f, 2 * Math::Pi), distance = Random::Range(0.0f, Widest), room = 1;
        Vector3 aside = Vector3(std::sin(angle), 0, std::cos(angle)) * distance;
        Vector3 spot = tile.m_GlobalPosition + KeepOffHQ(tile.m_GlobalPosition, aside, Widest);
        for (const RoadWalk* other : tile.m_Walkers)
            room = std::min(room, glm::distance(other->m_Position, spot));
        if (room > most) {
            most = room;
            best = spot;
        }
    }
    return best;
}

RoadWalk::Room RoadWalk::LookAhead(const Vector3& way) const
{
    constexpr float Slowest = 0.6f;
    Room room;
    Vector3 right(way.z, 0, -way.x);
    for (const TileDataRuntime* tile : { m_CurrentTile.Get(), m_NextTile.Get() })
        for (const RoadWalk* other : tile->m_Walkers) {
            Vector3 there = other->m_Position - m_Position;
            float ahead = there.x * way.x + there.z * way.z, aside = there.x * right.x + there.z * right.z;
            if (std::abs(ahead) > Length || std::abs(aside) > Breadth || other == this)
                continue;
            room.isFree = false;
            if (ahead < 0)
                continue; // that one makes room
            room.aside += (aside > 0 ? -1.0f : 1.0f) * (Breadth - std::abs(aside));
            room.pace = std::min(room.pace, std::max(std::abs(aside) / Breadth, Slowest));
        }
    return room;
}

// ---- The way

Ref<TileDataRuntime> RoadWalk::ChooseNext(const Ref<TileDataRuntime>& notThis) const
{
    auto ways = m_CurrentTile->GetAdjacentTileRuntimes();
    std::erase(ways, notThis);
    Ref<TileDataRuntime> best;
    float fewest = FLT_MAX;
    for (const auto& tile : ways) {
        float others = float(tile->m_Walkers.size()) + Random::Range(0.0f, 1.0f); // else all would go the same way
        auto beyond = tile->GetAdjacentTileRuntimes();
        std::erase(beyond, m_CurrentTile);
        for (const auto& next : beyond)
            others += float(next->m_Walkers.size()) / float(beyond.size());
        if (others < fewest) {
            fewest = others;
            best = tile;
        }
    }
    return best;
}

void RoadWalk::StartOn(Ref<TileDataRuntime> tile, const Vector3& spot)
{
    m_CurrentTile = tile;
    m_NextTile = ChooseNext(nullptr);
    StandOn(tile);
    m_NavigationProgress = 0;
    m_Position = spot;
    m_Aside = spot - tile->m_GlobalPosition;
    m_Lane = Random::Range(LeftLane, RightLane);
    Pause(Random::Range(ShortestPause, LongestPause));
}

void RoadWalk::Pause(float seconds)
{
    m_IsWalking = false;
    m_StateDurationRemaining = seconds;
}

void RoadWalk::Arrive(bool canRest)
{
    auto last = std::exchange(m_CurrentTile, m_NextTile);
    m_NextTile = ChooseNext(last);
    m_NavigationProgress = m_NextTile ? std::min(m_NavigationProgress - 1, 1.0f) : 0;
    if (!m_NextTile) { // a dead end: it rests there and goes back
        m_NextTile = last;
        m_IsWalking = !canRest;
    }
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
    auto wayOn = [&] { return Math::Normalize(m_NextTile->m_GlobalPosition - m_CurrentTile->m_GlobalPosition); };
    Room room = LookAhead(wayOn());
    m_NavigationProgress += m_Speed * seconds * haste * room.pace;
    if (m_NavigationProgress > 1)
        Arrive(room.isFree);
    Vector3 way = wayOn(), right(way.z, 0, -way.x);
    Vector3 middle = Math::Lerp(m_CurrentTile->m_GlobalPosition, m_NextTile->m_GlobalPosition, m_NavigationProgress);
    if (m_IsWalking) {
        float width = HalfWidth(m_NavigationProgress), lane = std::clamp(m_Lane + room.aside, -width, width);
        m_Aside = Math::MoveTowards(m_Aside, KeepOffHQ(middle, right * lane, width), SideStep * seconds * haste);
        TurnTowards(walker, way, Turning * seconds);
    }
    m_Position = middle + m_Aside;
    walker.SetPosition(m_Position);
    StandOn(m_NavigationProgress < 0.5f ? m_CurrentTile : m_NextTile);
    constexpr float MostPatience = 10; // seconds that it looks for a free place
    if (m_IsWalking && m_StateDurationRemaining < (room.isFree ? 0 : -MostPatience))
        Pause(Random::Range(ShortestPause, LongestPause));
    return m_IsWalking;
}
