#pragma once
#include "engine/scene/Component.h"

class ModelMotion;
class RareSpawnScript;

enum class TowerType { TURRET, ZAP, SONAR };

// A defence tower: while pirates attack, it aims at the first ship that comes into its range and shoots until that one
// is gone.
class TowerShootingScript : public Component {
public:
    Ref<SceneObject> m_TowerTop; // turns to the target
    Ref<ModelMotion> m_Body; // recoils
    TowerType m_TowerType = TowerType::TURRET;
    float m_Damage = 1; // of a shot; one plain tap is 1

private:
    Fields Bound() override;
    void OnUpdate() override;
    void KeepLookout(); // in peace
    bool IsInRange(const RareSpawnScript& ship) const;
    void CheckIfInRange(); // takes the first ship that is
    void Shoot();

    Ref<RareSpawnScript> m_Target;
    float m_Timer = 0, m_TimeToNextFire = 5; // seconds
    float m_RangeCheckTimer = 0;
};
