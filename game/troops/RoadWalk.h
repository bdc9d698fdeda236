#pragma once
#include "game/world/TileDataRuntime.h"

// Walks from road tile to road tile, never back but at a dead end, with pauses in between. Where several ways lead on
// it takes the one with the fewest others; it keeps to the right, so that they pass each other.
class RoadWalk {
public:
    void StartOn(Ref<TileDataRuntime> tile); // with a pause
    void LeaveRoad() { m_Place.Take(nullptr); }
    void Pause(float seconds);
    // Answers whether it walks. `haste` multiplies its pace.
    bool Step(SceneObject& walker, float seconds, float haste);

    float m_Speed = 0; // tiles a second
    float m_StateDurationRemaining = 0; // of the walk or pause
    bool m_IsWalking = false;
    Ref<TileDataRuntime> m_CurrentTile, m_NextTile;

private:
    // One of the walkers that a tile counts.
    class Place {
    public:
        Place() = default;
        Place(const Place&) = delete;
        Place& operator=(const Place&) = delete;
        ~Place() { Take(nullptr); }
        void Take(Ref<TileDataRuntime> tile);

    private:
        Ref<TileDataRuntime> m_Tile;
    };

    Ref<TileDataRuntime> ChooseNext(const Ref<TileDataRuntime>& notThis) const;

    float m_NavigationProgress = 0; // from one tile to the other
    float m_Lane = 0; // how far to the right of the middle
    Vector3 m_Aside { 0 }; // from the middle now
    Place m_Place;
};
