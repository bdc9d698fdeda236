#include "game/unused/UI_BaseMenuFunctions.h"
#include "game/core/GlobalEvents/Camera.h"

COMPONENT(UI_BaseMenuFunctions);

void UI_BaseMenuFunctions::LockCameraInput()
{
    GlobalEvents::SendLockCameraInputEvent();
}
void UI_BaseMenuFunctions::ReleaseCameraInput()
{
    GlobalEvents::SendReleaseCameraInputEvent();
}
