#include "game/unused/UI_CameraModeButtonScript.h"
#include "game/presentation/ZimzimCameraManager.h"

COMPONENT(UI_CameraModeButtonScript);

void UI_CameraModeButtonScript::ToggleCameraMode()
{
    m_IsInCameraMode = !m_IsInCameraMode;
    m_IsInCameraMode ? EnterCameraMode() : ExitCameraMode();
}

void UI_CameraModeButtonScript::EnterCameraMode()
{
    ShowHUD(false);
    ZimzimCameraManager::Instance()->SetCameraMode(CameraMode::PICTURE);
}

void UI_CameraModeButtonScript::ExitCameraMode()
{
    ShowHUD(true);
    ZimzimCameraManager::Instance()->ResetCamera();
}

void UI_CameraModeButtonScript::ShowHUD(bool shown)
{
    for (auto& part : m_HideCanvasGroups)
        part->SetActive(shown);
    m_ButtonIconImage->SetSprite(shown ? m_EnterCameraModeSprite : m_ExitCameraModeSprite);
}
