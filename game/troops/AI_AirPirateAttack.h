#pragma once
#include "engine/scene/Component.h"

// Flies a pirate ship: across the island to its far side, then round and round it, firing at Zim.
class AI_AirPirateAttack : public Component {
private:
    Fields Bound() override;
    void OnStart() override;
    void OnUpdate() override;
    void CrossIsland();
    void Patrol();
    void GatherSpeed(); // once it faces its goal
    void Fly(const Vector3& direction);
    Vector3 OutOfTheWay(const Vector3& point) const; // of other ships, and of what stands still
    void FireCannons();

    float m_DestinationDistanceMagnitudeFromCenter = 8, m_PatrolDistanceMagnitudeFromCenterMax = 12;
    float m_DestinationReachedThreshold = 0.3f;
    Vector3 m_Course { 0 }, m_Aside { 0 }; // its place on the way; from there to where it is seen
    Vector3 m_DestinationPosition { 0 };
    float m_MaxSpeed = 10, m_CurrentSpeed = 0; // four units a second each
    bool m_Patrolling = false, m_FlipDirection = false; // the latter: it circles the other way
    float m_TimeElapsed = 0, m_TimeToNextFire = 5; // seconds
};
