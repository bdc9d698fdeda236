/*
 * Reads the camera mode each frame and passes it on to the listed objects, which stay hidden while
 * there is no camera manager.
 */
#include "game/ui/UI_FollowModeButtonsScript.h"
#include "game/presentation/ZimzimCameraManager.h"

COMPONENT(UI_FollowModeButtonsScript);

void UI_FollowModeButtonsScript::OnUpdate()
{
    bool follows
        = ZimzimCameraManager::HasInstance() && ZimzimCameraManager::Instance()->GetCameraMode() == CameraMode::FOLLOW;
    for (auto& child : m_ChildArray)
        child->SetActive(follows);
}
