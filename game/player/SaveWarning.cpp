/*
 * Waits until the disk reports a refusal, then until the player is free, and tells him in a popup.
 */
#include "game/player/SaveWarning.h"
#include "engine/platform/Services.h"
#include "game/localisation/Global_Localisation.h"
#include "game/ui/Occupation.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Popup.h"

COMPONENT(SaveWarning);

void SaveWarning::OnUpdate()
{
    // The panel is tested first, so a refusal is not asked for while there is nothing to show it.
    if (UI_Panel::HasInstance() && Services::The().disk.TakeRefusal())
        Start(Warn());
}

Routine SaveWarning::Warn()
{
    co_await Occupation::UntilFreeOf(Occupation::Engaged);
    UI_Popup::Ask({ .title = Global_Localisation::GetText("POPUP_NOTSAVED_TITLE"),
        .message = Global_Localisation::GetText("POPUP_NOTSAVED_MESSAGE") });
    UI_Panel::Instance()->IgnoreTaps();
}
