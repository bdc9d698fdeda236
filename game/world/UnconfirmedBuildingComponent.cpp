#include "game/world/UnconfirmedBuildingComponent.h"
#include "game/core/GlobalEvents/Camera.h"
#include "game/presentation/ZimzimCameraManager.h"

COMPONENT(UnconfirmedBuildingComponent);

void UnconfirmedBuildingComponent::OnEnable()
{
    Listen<&UnconfirmedBuildingComponent::HandleCameraModeChange>(GlobalEvents::OnCameraModeChanged);
}

void UnconfirmedBuildingComponent::HandleCameraModeChange()
{
    if (ZimzimCameraManager::Instance()->GetCameraMode() == CameraMode::STATIC)
        Object().Destroy();
}
