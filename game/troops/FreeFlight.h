#pragma once
#include "engine/scene/Component.h"

// Flies about the island, from one place near its start to the next, round whatever it must not touch.
class FreeFlight {
public:
    Fields Bound();

    // Its flights go out from here.
    void StartFrom(const Vector3& position) { m_StartPosition = position; }
    Vector3 ChooseDestination(const Vector3& from); // and the way there
    void PlanWay(const Vector3& from, const Vector3& destination);

    enum class Progress { Flying, Arrived, Strayed };
    // Towards the last destination planned. `haste` multiplies its pace.
    Progress Step(SceneObject& flyer, float seconds, float haste);

    // The point itself, or the nearest one outside of all spheres.
    static Vector3 OutOfRepulsors(Vector3 point);

    float m_MaxSpeed = 10; // units a second

private:
    float m_MinDestinationDistance = 1, m_MaxDestinationDistance = 6, m_MaxHigherHeight = 2, m_MaxLowerHeight = 2;
    float m_MaxDistanceFromCenter = 8; // it turns back
    float m_DecelerationDistance = 1.5f, m_IntermediateWaypointDistance = 3;

    Vector3 m_StartPosition { 0 }, m_Destination { 0 };
    std::vector<Vector3> m_IntermediateWaypoints; // still ahead, the nearest first
    float m_CurrentSpeed = 0;
    bool m_GoBackTowardsCenter = false;
};
