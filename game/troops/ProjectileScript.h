#pragma once
#include "engine/scene/Component.h"

class RareSpawnScript;

// A shot of a tower or a pirate ship. It flies to a place, in an arc or straight, and bursts there. A ship that it was
// fired at takes the damage wherever it is by then.
class ProjectileScript : public Component {
public:
    // From where it is now. The shooter sets the target before.
    void CalculateFlightPath();
    void RotateOffsets(const Quaternion& rotation); // of the arc; the next path has them

    Vector3 m_TargetPosition { 0 };
    Ref<RareSpawnScript> m_PirateData; // none: it only shows
    float m_Damage = 0; // one plain tap is 1
    int m_HitSound = 0; // 1: it is heard when it bursts

private:
    Fields Bound() override;
    void OnStart() override;
    void OnUpdate() override;
    Vector3 PathAt(float time) const;
    void Arrive();

    // ---- Set in the template
    float m_MinTargetPosRandRange = 0, m_MaxTargetPosRandRange = 0, m_TargetPosYAxisOffset = 0; // where it ends
    float m_Speed = 3, m_KillAtTimeValue = 1; // ways a second; where on the way it bursts
    Vector3 m_StartForwardVector { 0, 0.5f, 1 }, m_EndForwardVector { 0, -0.5f, 1 }; // of the arc; z is along the way
    bool m_ArcProjectile = true;
    Ref<SceneObject> m_HitFX, m_SpawnFX;
    Ref<SceneObject> m_Beam; // reaches back to where the shot began; one unit long

    std::array<Vector3, 4> m_Path {}; // m_P0 to m_P3
    bool m_FlightPathCalculated = false;
    float m_TimeElapsed = 0; // 0 to 1: its place on the way
};
