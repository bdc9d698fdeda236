/*
 * Lets the player pick one of the offered languages and starts the game anew in it. Init makes an
 * entry for each language by copying the one in the scene. A click on an entry reports its index
 * to the picker, which only moves the mark; the setting is written when the choice is confirmed.
 */
#include "game/localisation/UI_Languages.h"
#include "game/core/Global_TransitionManager.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_Languages);
COMPONENT(UI_Languages_Entity);

namespace {
// Each is written in itself, whatever the game's language is.
const std::pair<LanguageEnum, const char*> s_Offered[] = {
    { LanguageEnum::EN, "ENGLISH" },
    { LanguageEnum::JA, "日本語" },
    { LanguageEnum::ZH, "简体中文" },
    { LanguageEnum::ZHTW, "繁體中文" },
    { LanguageEnum::ID, "INDONESIA" },
};
}

// ---- An entry

void UI_Languages_Entity::Init(Ref<UI_Languages> parent, const std::string& displayText, int index)
{
    m_Parent = parent;
    m_Index = index;
    m_Button->SetText(displayText);
}

void UI_Languages_Entity::OnEnable()
{
    Listen<&UI_Languages_Entity::OnButtonClicked>(m_Button->Clicked);
}

void UI_Languages_Entity::OnButtonClicked()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    // The index counts in s_Offered and in m_EntityArray alike, since Init fills the entries in
    // the order of the table.
    m_Parent->UpdateChosenLanguage(m_Index);
}

// ---- The picker

Fields UI_Languages::Bound()
{
    return { FIELD(m_OriginalEntity), FIELD(m_ConfirmButton) };
}

void UI_Languages::OnEnable()
{
    Listen<&UI_Languages::OnConfirmButtonClicked>(m_ConfirmButton->Clicked);
}

void UI_Languages::Init()
{
    m_CurrentLanguage = PlayerPreferenceInterface::Instance()->GetLanguagePref();
    for (int i = 0; i < int(std::size(s_Offered)); ++i) {
        auto entity = Create(m_OriginalEntity, m_OriginalEntity->Object().Parent());
        entity->Init(this, s_Offered[i].second, i);
        entity->UpdateChosen(s_Offered[i].first == m_CurrentLanguage);
        // If the present language isn't offered, Korean for instance, no entry is marked and the
        // index stays at -1.
        if (s_Offered[i].first == m_CurrentLanguage)
            m_ChosenIndex = i;
        m_EntityArray.push_back(entity);
    }
    // The original is only the pattern; left on, it would stand among its copies as an entry
    // without a language.
    m_OriginalEntity->Object().SetActive(false);
}

void UI_Languages::UpdateChosenLanguage(int chosenIndex)
{
    m_ChosenIndex = chosenIndex;
    for (int i = 0; i < int(m_EntityArray.size()); ++i)
        m_EntityArray[i]->UpdateChosen(i == chosenIndex);
}

void UI_Languages::OnConfirmButtonClicked()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    // Confirming with nothing marked means English, so a game in Korean changes to it.
    LanguageEnum chosen = m_ChosenIndex < 0 ? LanguageEnum::EN : s_Offered[m_ChosenIndex].first;
    // The same language needs no new start, so the panel just closes.
    if (chosen == m_CurrentLanguage)
        return UI_Panel::Instance()->OnCloseBtnClicked();
    // Stored before the loading scene is called, so that the new start finds the chosen language.
    PlayerPreferenceInterface::Instance()->SetLanguagePref(chosen);
    Global_TransitionManager::Instance()->LoadLoadingScene();
}
