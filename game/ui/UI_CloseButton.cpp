/*
 * Passes the click of the UI_Button on the same object, which has to be there, on to UI_Panel.
 */
#include "game/ui/UI_CloseButton.h"
#include "game/ui/UI_Button.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_CloseButton);

void UI_CloseButton::OnEnable()
{
    Listen<&UI_CloseButton::Close>(Object().Get<UI_Button>()->Clicked);
}

void UI_CloseButton::Close()
{
    UI_Panel::Tell(&UI_Panel::OnCloseBtnClicked);
}
