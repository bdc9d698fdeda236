/*
 * Hands over from the explaining popup to the login itself when the button is clicked, and removes
 * the popup once a login has succeeded.
 */
#include "game/online/UI_PopupFB.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/online/SocialNetworkManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_PopupFB);

void UI_PopupFB::OnEnable()
{
    Listen<&UI_PopupFB::OnLoginBtnClicked>(m_LoginBtn->Clicked);
    Listen<&UI_PopupFB::LoggedInSuccessful>(GlobalEvents::OnFBLoginSuccessful);
}

void UI_PopupFB::OnLoginBtnClicked()
{
    UI_Panel::Instance()->OnCloseBtnClicked(); // first: the login opens a sheet of its own
    SocialNetworkManager::Instance()->Login();
}
