#pragma once
#include "engine/scene/Component.h"

struct TroopCreatedData;

// On every troop template: how its kind moves and is looked at, and the record of the live troop.
class Troop_DataScript : public Component {
public:
    Fields Bound() override;

    bool m_IsMixedUnit = false, m_IsGroundUnit = false; // neither: it flies
    float m_Speed = 0.5f;
    bool m_IsPlane = false, m_PatrolMainIsland = false;
    float m_SpeechBubbleOffset = 1; // height over the troop
    bool m_CanSupersize = false;
    float m_MaxSupersize = 700;
    float m_FollowZoomValue = 0.1f; // of the camera that follows or views it
    bool m_SpecialEventTroop = false; // of a pirate raid: never registered

    // Of units that walk and fly.
    float m_LandingHeight = 5, m_LandingDuration = 2, m_LiftOffHeight = 5, m_LiftOffDuration = 2;
    float m_GroundSpeed = 0.15f, m_AirSpeed = 1, m_TakeoffDelay = 1;

    std::shared_ptr<TroopCreatedData> m_CreatedData; // the entry of the player's list itself

private:
    void OnAwake() override;
    void OnDestroy() override;
};
