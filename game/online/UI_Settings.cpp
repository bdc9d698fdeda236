#include "game/online/UI_Settings.h"
#include "game/localisation/Global_Localisation.h"
#include "game/localisation/UI_Languages.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_Settings);

Fields UI_Settings::Bound()
{
    return { FIELD(m_SoundButton), FIELD(m_MusicButton), FIELD(m_LanguageButton), FIELD(m_CloseBtn),
        FIELD(m_SettingsText), FIELD(m_SoundText), FIELD(m_MusicText), FIELD(m_LanguageText), FIELD(m_TextVersion),
        ACTION(Initialise) };
}

void UI_Settings::OnAwake()
{
    m_CloseBtn->OnClick(To<&UI_Panel::OnCloseBtnClicked>(UI_Panel::Instance().Get()));
}

void UI_Settings::OnEnable()
{
    Listen<&UI_Settings::OnSoundButtonClicked>(m_SoundButton->Changed);
    Listen<&UI_Settings::OnMusicButtonClicked>(m_MusicButton->Changed);
    Listen<&UI_Settings::OnLangButtonClicked>(m_LanguageButton->Clicked);
}

void UI_Settings::Initialise()
{
    auto store = PlayerPreferenceInterface::Instance();
    m_SoundButton->SetOnSilently(store->IsSfxOn());
    m_MusicButton->SetOnSilently(store->IsMusicOn());
    m_SettingsText->SetText(Global_Localisation::GetText("MENU_SETTINGS_TITLE"));
    m_SoundText->SetText(Global_Localisation::GetText("MENU_SETTINGS_LABEL_SOUND"));
    m_MusicText->SetText(Global_Localisation::GetText("MENU_SETTINGS_LABEL_MUSIC"));
    m_LanguageText->SetText(Global_Localisation::GetText("MENU_SETTINGS_LABEL_LANGUAGE"));
    m_LanguageButton->SetText(Global_Localisation::GetText("MENU_SETTINGS_BUTTON_LANGUAGE"));
    m_TextVersion->SetText(fmt::format("v. {}", Device::Version));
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
    if (auto picker = UI_Panel::Instance()->CreatePanel<UI_Languages>(PanelEnum::UI_Languages))
        picker->Init();
}
