#pragma once
#include "game/troops/AI_PeaceWander.h"
#include "game/troops/FreeFlight.h"

// Moves a troop that flies: about the island, with rests in the air, or round and round it.
class AI_AirPeaceWander : public AI_PeaceWander {
public:
    FreeFlight m_Flight;

private:
    Fields Bound() override;
    void OnStart() override;
    void Move(float seconds) override;
    bool IsMoving() const override { return m_PatrolMainIsland || m_IsFlying; }
    bool Stop(float seconds) override;
    void Hover(float seconds);
    void Patrol(float seconds);
    void ChoosePatrolPoint();

    bool m_IsFlying = false;
    float m_IdleDurationRemaining = 0; // of a rest in the air

    // ---- Round the island
    bool m_PatrolMainIsland = false, m_PatrolClockwise = false;
    float m_MinPatrolDistance = 4, m_MaxPatrolDistance = 7, m_MinPatrolHeight = 3, m_MaxPatrolHeight = 5;
    float m_PatrolDestinationAngle = 0; // radians
    Vector3 m_PatrolDestination { 0 };
};
