#pragma once
#include "game/troops/AI_PeaceWander.h"
#include "game/troops/RoadWalk.h"

// Moves a troop that walks.
class AI_GroundPeaceWander : public AI_PeaceWander {
public:
    RoadWalk m_Walk;

private:
    void Move(float seconds) override { m_Walk.Step(Object(), seconds, TapSpeedFactor()); }
    bool IsMoving() const override { return m_Walk.m_IsWalking; }
    bool Stop(float seconds) override;
    void StopLonger(float seconds) override; // each press adds to its rest
};
