#include "game/ui/UI_Loading.h"
#include "game/core/GlobalEvents/Camera.h"
#include "game/localisation/Global_Localisation.h"

COMPONENT(UI_Loading);

void UI_Loading::OnStart()
{
    textLoading->SetText(Global_Localisation::GetText("LOADING_SCREEN_TEXT"));
}

void UI_Loading::Hide()
{
    Object().SetActive(false);
    GlobalEvents::SendReleaseCameraInputEvent();
    Object().Destroy();
}
