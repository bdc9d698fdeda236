/*
 * Fills in the waiting text, but holds its plate back for 0.3 seconds. Hide ends the wait: it
 * uncovers the game, gives the camera its input back and destroys the object.
 */
#include "game/ui/UI_Loading.h"
#include "game/core/GlobalEvents/Camera.h"
#include "game/localisation/Global_Localisation.h"

COMPONENT(UI_Loading);

void UI_Loading::OnStart()
{
    textLoading->SetText(Global_Localisation::GetText("LOADING_SCREEN_TEXT"));
    Start(ShowPlate());
}

// An answer that comes at once needs no word.
Routine UI_Loading::ShowPlate()
{
    auto plate = textLoading->Object().Parent();
    plate->SetActive(false);
    co_await Seconds(0.3);
    plate->SetActive(true);
}

void UI_Loading::Hide()
{
    Object().SetActive(false);
    GlobalEvents::SendReleaseCameraInputEvent();
    Object().Destroy();
}
