#include "game/unused/UI_FollowModeButtonsScript.h"
#include "game/core/GlobalEvents.h"
#include "game/presentation/ZimzimCameraManager.h"

COMPONENT(UI_FollowModeButtonsScript);

void UI_FollowModeButtonsScript::OnEnable()
{
    Listen<&UI_FollowModeButtonsScript::HandleCameraModeChanged>(GlobalEvents::OnCameraModeChanged);
}

void UI_FollowModeButtonsScript::HandleCameraModeChanged()
{
    if (ZimzimCameraManager::HasInstance())
        for (auto& child : m_ChildArray)
            child->SetActive(ZimzimCameraManager::Instance()->GetCameraMode() == CameraMode::FOLLOW);
}
