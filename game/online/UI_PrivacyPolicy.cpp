/*
 * Keeps the confirm button locked until each box is ticked, and opens the documents as web pages
 * or as the game's own text. OnStart writes that text and sets the button's first state; each
 * change of a box sets it anew. Confirming stores the consent and destroys the object.
 */
#include "game/online/UI_PrivacyPolicy.h"
#include "engine/platform/Services.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/SocialNetworkManager.h"
#include "game/player/PlayerPreferenceInterface.h"

COMPONENT(UI_PrivacyPolicy);

Fields UI_PrivacyPolicy::Bound()
{
    return { FIELD(m_Checkboxes), FIELD(m_LinkButtons), FIELD(m_LinkSettings), FIELD(m_ConfirmButton), FIELD(m_Window),
        FIELD(m_Policy), FIELD(m_PolicyText), FIELD(m_PolicyRead) };
}

void UI_PrivacyPolicy::OnEnable()
{
    for (auto& checkbox : m_Checkboxes)
        Listen<&UI_PrivacyPolicy::OnToggleCheckbox>(checkbox->Changed);
    Listen<&UI_PrivacyPolicy::OnConfirmClicked>(m_ConfirmButton->Clicked);
    // The index ties a button to the setting at the same place in m_LinkSettings, so both lists
    // need the same order. A button without a setting makes at() throw.
    for (int i = 0; i < int(m_LinkButtons.size()); ++i)
        Listen<&UI_PrivacyPolicy::OpenLink>(m_LinkButtons[i]->Clicked, i);
    Listen<&UI_PrivacyPolicy::ShowPolicy>(m_PolicyRead->Clicked, false);
}

void UI_PrivacyPolicy::OnStart()
{
    m_PolicyText->SetText(GetText());
    OnToggleCheckbox();
}

void UI_PrivacyPolicy::OnToggleCheckbox()
{
    // With no boxes at all this is true, and the player can confirm at once.
    m_ConfirmButton->SetInteractable(std::ranges::all_of(m_Checkboxes, [](auto& box) { return box->IsOn(); }));
}

void UI_PrivacyPolicy::OnConfirmClicked()
{
    PlayerPreferenceInterface::Instance()->SetPrivacyPolicyRead(true);
    Object().Destroy();
}

void UI_PrivacyPolicy::OpenLink(int index)
{
    std::string address = Services::The().Setting(m_LinkSettings.at(index));
    if (address.empty())
        ShowPolicy(true);
    else
        Services::The().device.m_OpenLink(address);
}

void UI_PrivacyPolicy::ShowPolicy(bool show)
{
    m_Window->SetActive(!show);
    m_Policy->SetActive(show);
}

std::string UI_PrivacyPolicy::GetText()
{
    auto& folders = Services::The().m_Folders;
    std::string server = SocialNetworkManager::GetLogin().server;
    // The server's name is added in brackets with a space before them; without a server nothing is
    // added, not even the brackets.
    return Global_Localisation::GetText("PRIVACY_POLICY", folders.data.string(), folders.settings.string(),
        server.empty() ? "" : fmt::format(" ({})", server));
}
