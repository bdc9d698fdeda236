#pragma once
#include "game/unused/CameraData.h"

// Circles what it looks at, for as long as it is updated.
class RotatingCameraData : public CameraData {
public:
    void ActivateCamera(const CameraTargetingData& targetingData) override;
    void UpdateCamera(SceneObject& cameraToUpdate, float timeStep) override;

    float m_RotatingSpeedModifier = 1; // degrees a second
    float m_StartAngle = 0, m_CameraHeight = 3, m_CameraDistance = 7;
    float m_SequenceCompleteEventTime = 2; // seconds until the event

private:
    Fields Bound() override;

    Vector3 m_CameraTarget { 0 };
    float m_CurrAngle = 0, m_SequenceTimeRemaining = 0;
    bool m_CameraSequenceCompleted = false;
};
