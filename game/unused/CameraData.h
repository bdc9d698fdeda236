#pragma once
#include "engine/assets/Assets.h"

// Where a scripted camera path leads.
struct CameraTargetingData {
    Vector3 m_CameraStartPosition { 0 }, m_CameraStartForward { 0, 0, 1 };
    Vector3 m_CameraTargetPosition { 0 }, m_CameraTargetNormal { 0, 1, 0 }; // where it ends, and from which side
    Vector3 m_CameraFocusPosition { 0 }; // what it looks at
};

// A path along which a camera is moved: whoever wants to see it activates it, and then updates it in each frame.
class CameraData : public DataAsset {
public:
    virtual void ActivateCamera(const CameraTargetingData& targetingData) = 0; // from its beginning
    virtual void UpdateCamera(SceneObject& cameraToUpdate, float timeStep) = 0;

    bool m_SendVictorySequenceEventOnComplete = false;
};
