#pragma once
#include "game/world/TileDataRuntime.h"

// Walks from road tile to road tile, never back but at a dead end, with pauses in between.
class RoadWalk {
public:
    void StartOn(Ref<TileDataRuntime> tile); // with a pause
    void Pause(float seconds);
    // Answers whether it walks. `haste` multiplies its pace.
    bool Step(SceneObject& walker, float seconds, float haste);

    float m_Speed = 0; // tiles a second
    float m_StateDurationRemaining = 0; // of the walk or pause
    bool m_IsWalking = false;
    Ref<TileDataRuntime> m_CurrentTile, m_NextTile;

private:
    float m_NavigationProgress = 0; // from one tile to the other
};
