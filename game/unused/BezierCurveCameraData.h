#pragma once
#include "game/unused/CameraData.h"

// Flies along a curve to its target, and turns to what it is to look at. The flight ends on the way: the camera stays
// there.
class BezierCurveCameraData : public CameraData {
public:
    void ActivateCamera(const CameraTargetingData& targetingData) override;
    void UpdateCamera(SceneObject& cameraToUpdate, float timeStep) override;

    float m_VictoryCameraRepositionTime = 1.5f; // seconds for the whole curve
    float m_VictoryCameraStopTime = 0.75f; // seconds that are left when it ends
    bool m_UpdateVictoryComplete = false;

private:
    Fields Bound() override;

    Vector3 m_CameraP0 { 0 }, m_CameraP1 { 0 }, m_CameraP2 { 0 }, m_CameraP3 { 0 }, m_VictoryFocus { 0 };
    float m_TimeLeft = 0;
};
