#include "game/troops/PressedTroop.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/troops/RareEventManager.h"

int PressedTroop::PointerWants() const
{
    bool isBuilding
        = ZimzimCameraManager::HasInstance() && ZimzimCameraManager::Instance()->GetCameraMode() == CameraMode::EDIT;
    bool isRaid = RareEventManager::HasInstance() && RareEventManager::Instance()->IsEventInProgress();
    return isBuilding || isRaid ? 0 : Clicks;
}
