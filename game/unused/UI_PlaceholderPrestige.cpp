#include "game/unused/UI_PlaceholderPrestige.h"
#include "game/ui/PlayerUIManager.h"

COMPONENT(UI_PlaceholderPrestige);

void UI_PlaceholderPrestige::OnPointerDown(const PointerEvent&)
{
    PlayerUIManager::Instance()->AddErrorMessage("You have started a new island!", false);
    Object().Destroy();
}
