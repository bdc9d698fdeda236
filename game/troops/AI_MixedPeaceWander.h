#pragma once
#include "game/troops/FreeFlight.h"
#include "game/troops/PressedTroop.h"
#include "game/troops/RoadWalk.h"

class AnimationControllerScript;

// Moves a troop that walks for a minute or two, takes off, flies about as long, and lands again. A press only squeezes
// it.
class AI_MixedPeaceWander : public Component, public PressedTroop {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void Initialize(bool startGround); // else it takes off soon

    RoadWalk m_Walk;
    FreeFlight m_Flight;
    float m_LandingHeight = 2.5f, m_LandingDuration = 5, m_LiftOffHeight = 2.5f, m_LiftOffDuration = 5,
          m_TakeoffDelay = 1;

private:
    Fields Bound() override { return { FIELD(m_Flight) }; }
    void OnStart() override;
    Routine Live();
    Routine TakeOff();
    Routine FlyAbout();
    Routine Land();

    float m_WanderTimer = 0; // of the first walk
    Ref<AnimationControllerScript> m_Figure;
};
