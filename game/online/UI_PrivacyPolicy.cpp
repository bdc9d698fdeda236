#include "game/online/UI_PrivacyPolicy.h"
#include "engine/platform/Services.h"
#include "game/player/PlayerPreferenceInterface.h"

COMPONENT(UI_PrivacyPolicy);

Fields UI_PrivacyPolicy::Bound()
{
    return { FIELD(m_Checkboxes), FIELD(m_LinkButtons), FIELD(m_LinkSettings), FIELD(m_ConfirmButton) };
}

void UI_PrivacyPolicy::OnEnable()
{
    for (auto& checkbox : m_Checkboxes)
        Listen<&UI_PrivacyPolicy::OnToggleCheckbox>(checkbox->Changed);
    Listen<&UI_PrivacyPolicy::OnConfirmClicked>(m_ConfirmButton->Clicked);
    for (int i = 0; i < int(m_LinkButtons.size()); ++i)
        Listen<&UI_PrivacyPolicy::OpenLink>(m_LinkButtons[i]->Clicked, i);
}

void UI_PrivacyPolicy::OnStart()
{
    for (size_t i = 0; i < m_LinkButtons.size(); ++i)
        m_LinkButtons[i]->SetActive(!Services::The().Setting(m_LinkSettings.at(i)).empty());
    OnToggleCheckbox();
}

void UI_PrivacyPolicy::OnToggleCheckbox()
{
    m_ConfirmButton->SetInteractable(std::ranges::all_of(m_Checkboxes, [](auto& box) { return box->IsOn(); }));
}

void UI_PrivacyPolicy::OnConfirmClicked()
{
    PlayerPreferenceInterface::Instance()->SetPrivacyPolicyRead(true);
    Object().Destroy();
}

void UI_PrivacyPolicy::OpenLink(int index)
{
    Services::The().device.m_OpenLink(Services::The().Setting(m_LinkSettings.at(index)));
}
