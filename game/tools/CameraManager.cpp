#include "game/tools/CameraManager.h"
#include "engine/render/Camera.h"
#include "engine/ui/Input.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "game/core/GlobalEvents/Camera.h"
#include "game/tools/QuillfenInputManager.h"

COMPONENT(CameraManager);
COMPONENT(QuillfenInputManager);

Fields CameraManager::Bound()
{
    return { FIELD(m_OverviewLookAt), FIELD(m_CameraZoomValue), FIELD(m_MaxCameraZoom), FIELD(m_CameraHeightOffset),
        FIELD(m_CameraBackOffset), FIELD(m_EditorCameraZoomSpeed), FIELD(m_DeviceCameraZoomSpeed),
        FIELD(m_RotationMagnitude), FIELD(m_TiltMagnitude), FIELD(m_RotationAngle), FIELD(m_TiltAngle),
        FIELD(m_CameraMaxDistanceFromCenter), OPTIONAL(m_InputTemplate) };
}

void CameraManager::OnEnable()
{
    Singleton::OnEnable();
    Listen<&CameraManager::LockCamera>(GlobalEvents::OnLockCameraInput);
    Listen<&CameraManager::ReleaseCameraLock>(GlobalEvents::OnReleaseLockCameraInput);
    Listen<&CameraManager::SetCameraTarget>(GlobalEvents::OnSetCameraTarget);
    Place();
}

void CameraManager::OnUpdate()
{
    ShowInput();
    if (m_ForceCameraUpdateEventFrames > 0) {
        --m_ForceCameraUpdateEventFrames;
        Place();
        GlobalEvents::SendCameraPositionUpdatedEvent();
    }
    if (m_BlockCameraScrolling > 0) {
        m_IsPanning = false;
        return;
    }
    Zoom();
    Turn();
    Pan();
    Place();
}

// ---- What the hand does

void CameraManager::ShowInput()
{
    if (Input::IsKeyPressed(Input::DebugKey)) {
        if (auto page = std::exchange(m_InputPage, nullptr))
            page->Destroy();
        else if (m_InputTemplate)
            m_InputPage = Create(m_InputTemplate);
    }
    if (m_InputPage)
        m_InputPage->GetInChildren<Text>()->SetText(
            fmt::format("Camera Inputs\n-------------\nMove Camera Active: {}\nScroll Input: {}\nCamera Zoom: {:.2f}",
                m_IsPanning, Input::Wheel(), m_CameraZoomValue));
}

void CameraManager::Zoom()
{
    auto input = QuillfenInputManager::Instance();
    if (!input->IsZoomInputActive())
        return;
    bool isPinch = input->Mode() == QuillfenInputMode::MOBILE;
    m_CameraZoomValue += input->GetZoomInputDelta() * (isPinch ? m_DeviceCameraZoomSpeed : -m_EditorCameraZoomSpeed);
    m_CameraZoomValue = std::clamp(m_CameraZoomValue, 0.0f, m_MaxCameraZoom);
}

void CameraManager::Turn()
{
    constexpr float Least = 1; // pixels; less is a trembling hand
    if (Input::IsKeyPressed('r'))
        TriggerCameraRotationChange();
    m_CurrentLockedCameraAngle
        = Math::Lerp(m_CurrentLockedCameraAngle, m_DesiredLockedCameraAngle, std::min(1.0f, Time::Delta() * 5));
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
        float beyond = glm::distance(m_OverviewLookAt, m_CameraZoomInLimitCenter) - m_CameraMaxDistanceFromCenter;
        if (beyond > 0)
            m_OverviewLookAt = Math::Lerp(m_OverviewLookAt, m_CameraZoomInLimitCenter, beyond * 0.3f * Time::Delta());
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
    Object().SetPosition(
        m_OverviewLookAt + Math::Euler(m_TiltAngle, m_RotationAngle + m_CurrentLockedCameraAngle, 0) * offset);
    Object().SetRotation(Math::LookRotation(m_OverviewLookAt - Object().Position()));
}

// ---- What others ask and tell it

void CameraManager::SetCameraTarget(const Vector3& target)
{
    m_LookAtBefore = std::exchange(m_OverviewLookAt, target);
    m_ForceCameraUpdateEventFrames = 5;
}

Routine CameraManager::LookBack()
{
    const Vector3 from = m_OverviewLookAt, to = m_LookAtBefore;
    for (float part = 0; part < 1;) {
        co_await NextFrame();
        part = std::min(1.0f, part + Time::Delta() / m_InspectZoomOutDuration);
        m_OverviewLookAt = Math::Lerp(from, to, part);
        m_ForceCameraUpdateEventFrames = 5;
    }
}

void CameraManager::SetZoomInCameraLimits(const Vector3& center, float maxDistanceFromCenter)
{
    m_CameraZoomInLimitCenter = center;
    m_CameraMaxDistanceFromCenter = maxDistanceFromCenter;
}

bool CameraManager::IsCameraLookingAt(const Vector3& position, float distanceThreshold) const
{
    Vector3 way = position - m_OverviewLookAt;
    return std::hypot(way.x, way.z) <= distanceThreshold;
}

Vector3 CameraManager::GetWorldPositionFromMouse() const
{
    Vector3 ground { 0 };
    return Object().Get<Camera>()->ScreenToRay(Input::MousePosition()).FindGround(ground) ? ground : Vector3(0);
}

Vector2 CameraManager::GetWorldToScreenPoint(const Vector3& worldPos) const
{
    return Vector2(Object().Get<Camera>()->WorldToScreen(worldPos));
}
