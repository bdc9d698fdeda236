#pragma once
#include "engine/math/Curve.h"
#include "game/core/Singleton.h"

// Not the island's camera (that is ZimzimCameraManager), but the one with which developers look round in their scenes:
// a drag moves the ground, the right button turns and tilts, the wheel or two fingers zoom. Stands on the camera.
class CameraManager : public Singleton<CameraManager> {
    Fields Bound() override;
    void OnEnable() override;
    void OnUpdate() override;
    void LockCamera() { ++m_BlockCameraScrolling; }
    void ReleaseCameraLock() { --m_BlockCameraScrolling; }
    void Zoom();
    void Turn();
    void Pan();
    void Place();

    Vector3 m_OverviewLookAt { 0 }; // what it circles
    float m_CameraZoomValue = 1, m_MaxCameraZoom = 4;
    Curve m_CameraHeightOffset, m_CameraBackOffset; // how far above and behind that, by the zoom
    float m_EditorCameraZoomSpeed = 1, m_DeviceCameraZoomSpeed = 0.003f; // a wheel's notch, a pixel of a pinch
    float m_RotationMagnitude = 5, m_TiltMagnitude = 5; // degrees a second, for each pixel
    float m_RotationAngle = 0, m_TiltAngle = 0;
    float m_CameraMaxDistanceFromCenter = 18; // farther out it is drawn back

    int m_BlockCameraScrolling = 0; // open screens
    bool m_IsPanning = false;
    Vector3 m_PanStart { 0 }; // on the ground
    Vector2 m_LastPointer { 0 };
};
