#include "game/troops/PressedTroop.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/troops/RareEventManager.h"

int PressedTroop::PointerWants() const
{
    bool isRaid = RareEventManager::HasInstance() && RareEventManager::Instance()->IsEventInProgress();
    return ZimzimCameraManager::Builds() || isRaid ? 0 : Clicks;
}
