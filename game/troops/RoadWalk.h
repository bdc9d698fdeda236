#pragma once
#include "game/world/TileDataRuntime.h"

// Walks from road tile to road tile, never back but at a dead end, with pauses in between. Where several ways lead on
// it takes the one with the fewest others. It keeps to the right, goes round those in its way, and rests where there is
// room.
class RoadWalk {
public:
    RoadWalk() = default;
    RoadWalk(const RoadWalk&) = delete;
    RoadWalk& operator=(const RoadWalk&) = delete;
    ~RoadWalk() { LeaveRoad(); }

    static Vector3 FindRoom(const TileDataRuntime& tile); // a spot on it, away from others

    void StartOn(Ref<TileDataRuntime> tile, const Vector3& spot); // with a pause
    void LeaveRoad() { StandOn(nullptr); }
    void Pause(float seconds);
    // Answers whether it walks. `haste` multiplies its pace.
    bool Step(SceneObject& walker, float seconds, float haste);

    float m_Speed = 0; // tiles a second
    float m_StateDurationRemaining = 0; // of the walk or pause
    bool m_IsWalking = false;
    Ref<TileDataRuntime> m_CurrentTile, m_NextTile;

private:
    // What others leave it.
    struct Room {
        float aside = 0; // to step to the right
        float pace = 1;
        bool isFree = true;
    };

    void StandOn(const Ref<TileDataRuntime>& tile);
    Ref<TileDataRuntime> ChooseNext(const Ref<TileDataRuntime>& notThis) const;
    void Arrive(bool canRest);
    Room LookAhead(const Vector3& way) const;

    float m_NavigationProgress = 0; // from one tile to the other
    float m_Lane = 0; // how far to the right of the middle it likes to walk
    Vector3 m_Aside { 0 }; // from the middle now
    Vector3 m_Position { 0 };
    Ref<TileDataRuntime> m_Tile; // it stands on
};
