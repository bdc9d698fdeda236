#pragma once
#include "engine/math/Curve.h"
#include "game/core/Singleton.h"

// Not the island's camera (that is ZimzimCameraManager), but the one with which developers look round in their scenes:
// a drag moves the ground, the right button turns and tilts, the wheel or two fingers zoom, R turns to the next side of
// the tiles. Stands on the camera.
class CameraManager : public Singleton<CameraManager> {
public:
    // ---- Where it looks
    void SetCameraTarget(const Vector3& target);
    void ZoomingOut() { Start(LookBack()); } // to where it looked before that
    void SetZoomInCameraLimits(const Vector3& center, float maxDistanceFromCenter);
    void ChangeCameraRotation(float angleChange) { m_RotationAngle += angleChange; }
    void ChangeCameraTilt(float angleChange) { m_TiltAngle += angleChange; }
    void TriggerCameraRotationChange() { m_DesiredLockedCameraAngle -= 60; } // to the next side of the tiles
    void LockCamera() { ++m_BlockCameraScrolling; }
    void ReleaseCameraLock() { --m_BlockCameraScrolling; }

    bool IsCameraMoving() const { return m_IsPanning || IsCameraRotating(); }
    bool IsCameraRotating() const { return m_CurrentLockedCameraAngle - m_DesiredLockedCameraAngle > 0.02f; }
    float GetHeightRatio() const { return m_CameraZoomValue; }
    bool IsInGuildView() const { return m_CameraZoomValue > m_GuildCameraThreshold; }
    bool IsCameraLookingAt(const Vector3& position, float distanceThreshold) const;
    Vector3 GetWorldPositionFromMouse() const; // on the ground; zero where there is none
    Vector3 GetCurrentMousePosition() const { return GetWorldPositionFromMouse(); }
    Vector2 GetWorldToScreenPoint(const Vector3& worldPos) const;

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnUpdate() override;
    void Zoom();
    void Turn();
    void Pan();
    void Place();
    void ShowInput();
    Routine LookBack();

    Vector3 m_OverviewLookAt { 0 }; // what it circles
    float m_CameraZoomValue = 1, m_MaxCameraZoom = 4;
    Curve m_CameraHeightOffset, m_CameraBackOffset; // how far above and behind that, by the zoom
    float m_EditorCameraZoomSpeed = 1, m_DeviceCameraZoomSpeed = 0.003f; // a wheel's notch, a pixel of a pinch
    float m_RotationMagnitude = 5, m_TiltMagnitude = 5; // degrees a second, for each pixel
    float m_RotationAngle = 0, m_TiltAngle = 0;
    Vector3 m_CameraZoomInLimitCenter { 0 };
    float m_CameraMaxDistanceFromCenter = 18; // farther out it is drawn back
    float m_DesiredLockedCameraAngle = 0, m_CurrentLockedCameraAngle = 0; // beside that
    float m_GuildCameraThreshold = 1.1f; // zoom
    float m_InspectZoomOutDuration = 0.4f; // seconds
    Ref<SceneObject> m_InputTemplate, m_InputPage; // F3 shows and hides it

    Vector3 m_LookAtBefore { 0 };
    int m_ForceCameraUpdateEventFrames = 0; // in which it tells that it has moved
    int m_BlockCameraScrolling = 0; // open screens
    bool m_IsPanning = false;
    Vector3 m_PanStart { 0 }; // on the ground
    Vector2 m_LastPointer { 0 };
};
