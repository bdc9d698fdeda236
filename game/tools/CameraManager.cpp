#include "game/tools/CameraManager.h"
#include "engine/render/Camera.h"
#include "engine/ui/Input.h"
#include "engine/ui/Pointer.h"
#include "game/core/GlobalEvents/Camera.h"

COMPONENT(CameraManager);

Fields CameraManager::Bound()
{
    return { FIELD(m_OverviewLookAt), FIELD(m_CameraZoomValue), FIELD(m_MaxCameraZoom), FIELD(m_CameraHeightOffset),
        FIELD(m_CameraBackOffset), FIELD(m_EditorCameraZoomSpeed), FIELD(m_DeviceCameraZoomSpeed),
        FIELD(m_RotationMagnitude), FIELD(m_TiltMagnitude), FIELD(m_RotationAngle), FIELD(m_TiltAngle),
        FIELD(m_CameraMaxDistanceFromCenter) };
}

void CameraManager::OnEnable()
{
    Singleton::OnEnable();
    Listen<&CameraManager::LockCamera>(GlobalEvents::OnLockCameraInput);
    Listen<&CameraManager::ReleaseCameraLock>(GlobalEvents::OnReleaseLockCameraInput);
    Place();
}

void CameraManager::OnUpdate()
{
    if (m_BlockCameraScrolling > 0) {
        m_IsPanning = false;
        return;
    }
    Zoom();
    Turn();
    Pan();
    Place();
}

void CameraManager::Zoom()
{
    m_CameraZoomValue += Input::Pinch() * m_DeviceCameraZoomSpeed - Input::Wheel() * m_EditorCameraZoomSpeed;
    m_CameraZoomValue = std::clamp(m_CameraZoomValue, 0.0f, m_MaxCameraZoom);
}

void CameraManager::Turn()
{
    constexpr float Least = 1; // pixels; less is a trembling hand
    Vector2 pointer = Input::MousePosition(), way = pointer - m_LastPointer;
    m_LastPointer = pointer;
    if (!Input::IsKeyHeld(Input::RightButton) || Input::IsKeyPressed(Input::RightButton))
        return;
    if (std::abs(way.x) > Least)
        m_RotationAngle += way.x * m_RotationMagnitude * Time::Delta();
    if (std::abs(way.y) > Least)
        m_TiltAngle -= way.y * m_TiltMagnitude * Time::Delta();
}

// The point of the ground that was grabbed stays under the finger.
void CameraManager::Pan()
{
    Vector3 ground;
    auto camera = Object().Get<Camera>();
    if (Input::TouchCount() != 1 || !camera->ScreenToRay(Input::Touches()[0].position).FindGround(ground)) {
        m_IsPanning = false;
        float beyond = glm::length(m_OverviewLookAt) - m_CameraMaxDistanceFromCenter;
        if (beyond > 0)
            m_OverviewLookAt = Math::Lerp(m_OverviewLookAt, Vector3(0), beyond * 0.3f * Time::Delta());
    } else if (m_IsPanning) {
        m_OverviewLookAt += m_PanStart - ground;
    } else if (Input::Touches()[0].phase == Touch::Phase::Began) {
        m_IsPanning = !Pointer::IsOverWidget(Input::Touches()[0].position);
        m_PanStart = ground;
    }
}

void CameraManager::Place()
{
    Vector3 offset { 0, m_CameraHeightOffset.Evaluate(m_CameraZoomValue),
        -m_CameraBackOffset.Evaluate(m_CameraZoomValue) };
    Object().SetPosition(m_OverviewLookAt + Math::Euler(m_TiltAngle, m_RotationAngle, 0) * offset);
    Object().SetRotation(Math::LookRotation(m_OverviewLookAt - Object().Position()));
}
