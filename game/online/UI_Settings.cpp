#include "game/online/UI_Settings.h"
#include "engine/platform/Services.h"
#include "game/core/Global_GameSettings.h"
#include "game/localisation/Global_Localisation.h"
#include "game/localisation/UI_Languages.h"
#include "game/online/UI_PrivacyPolicy.h"
#include "game/online/UI_Register.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Popup.h"

COMPONENT(UI_Settings);

namespace {
bool MayChangeName()
{
    return UserAccountManager::Instance()->GetHQLevel() >= Global_GameSettings::Instance()->m_TutorialNameChangeLevel;
}
std::string RequiredLevel()
{
    return fmt::format("{} {}", Global_Localisation::GetText("REQUIRE_HQ_LVL"),
        Global_GameSettings::Instance()->m_TutorialNameChangeLevel);
}
}

Fields UI_Settings::Bound()
{
    return { FIELD(m_SoundButton), FIELD(m_MusicButton), FIELD(m_LanguageButton), FIELD(m_ChangeNameButton),
        FIELD(m_ViewPrivacyButton), FIELD(m_TextVersion) };
}

void UI_Settings::OnEnable()
{
    Listen<&UI_Settings::OnSoundButtonClicked>(m_SoundButton->Changed);
    Listen<&UI_Settings::OnMusicButtonClicked>(m_MusicButton->Changed);
    Listen<&UI_Settings::OnLangButtonClicked>(m_LanguageButton->Clicked);
    Listen<&UI_Settings::OnChangeNameButtonClicked>(m_ChangeNameButton->Clicked);
    Listen<&UI_Settings::OnPrivacyButtonClicked>(m_ViewPrivacyButton->Clicked);
}

void UI_Settings::Initialise()
{
    auto store = PlayerPreferenceInterface::Instance();
    m_SoundButton->SetOnSilently(store->IsSfxOn());
    m_MusicButton->SetOnSilently(store->IsMusicOn());
    m_TextVersion->SetText(fmt::format("v. {}", Device::Version));
    if (MayChangeName())
        return;
    m_ChangeNameButton->SetAffordable(false);
    m_ChangeNameButton->iconImage->Object().SetActive(true); // a lock
    m_ChangeNameButton->SetText(RequiredLevel());
}

void UI_Settings::OnSoundButtonClicked(bool isOn)
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    PlayerPreferenceInterface::Instance()->SetSfxStatus(isOn);
    SoundMusicManager::Tell(&SoundMusicManager::UpdateSoundSettings);
}

void UI_Settings::OnMusicButtonClicked(bool isOn)
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    PlayerPreferenceInterface::Instance()->SetMusicStatus(isOn);
    SoundMusicManager::Tell(&SoundMusicManager::UpdateMusicSettings);
}

void UI_Settings::OnLangButtonClicked()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    UI_Panel::Instance()->Open<UI_Languages>();
}

void UI_Settings::OnChangeNameButtonClicked()
{
    if (!MayChangeName())
        return PlayerUIManager::Instance()->AddErrorMessage(RequiredLevel(), true);
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    UI_Panel::Instance()->Open<UI_Register>(false);
}

void UI_Settings::OnPrivacyButtonClicked()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    if (std::string page = Services::The().Setting("privacy-policy"); !page.empty())
        Services::The().device.m_OpenLink(page);
    else
        UI_Popup::Ask({ .title = Global_Localisation::GetText("POPUP_TERMSANDCONDITIONS_TITLE"),
            .message = UI_PrivacyPolicy::GetText(),
            .yes = { Global_Localisation::GetText("MENU_REWARDS_OK") } });
}
