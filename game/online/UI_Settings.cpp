#include "game/online/UI_Settings.h"
#include "game/localisation/UI_Languages.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_Settings);

Fields UI_Settings::Bound()
{
    return { FIELD(m_SoundButton), FIELD(m_MusicButton), FIELD(m_LanguageButton), FIELD(m_TextVersion) };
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
    UI_Panel::Instance()->Open<UI_Languages>();
}
