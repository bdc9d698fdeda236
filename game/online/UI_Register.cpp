/*
 * Lets the player write a name, checks it at each change, and stores it when he confirms.
 * Initialise has to say whether this is the first naming or a later change, since the title, the
 * close button, the back key and the check for an unchanged name depend on it. Message, field
 * picture and confirm button are set together in ShowFault, so they can't contradict each other.
 */
#include "game/online/UI_Register.h"
#include "engine/base/Random.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_Register);

namespace {
std::string_view Trimmed(std::string_view text)
{
    constexpr std::string_view Spaces[] = { " ", "\t", "\u00A0", "\u3000" }; // the last one is Japanese
    // Goes on until a whole round finds nothing, because kinds of space can be mixed: " \tAnn "
    // loses the first space and the tab in round one, the last space in round two, and round three
    // ends it. The result is a view into the given text and must not outlive it.
    for (bool isTrimmed = false; !isTrimmed;) {
        isTrimmed = true;
        for (auto space : Spaces) {
            if (text.starts_with(space))
                text.remove_prefix(space.size());
            else if (text.ends_with(space))
                text.remove_suffix(space.size());
            else
                continue;
            isTrimmed = false;
        }
    }
    return text;
}
}

Fields UI_Register::Bound()
{
    return { FIELD(nameInput), FIELD(titleText), FIELD(errorText), FIELD(confirmButton), FIELD(closeButton),
        FIELD(m_Field), FIELD(m_FieldSprite), FIELD(m_WrongFieldSprite) };
}

void UI_Register::OnEnable()
{
    Listen<&UI_Register::CheckNameValidity>(nameInput->Changed);
    Listen<&UI_Register::OnConfirmButtonClicked>(confirmButton->Clicked);
}

void UI_Register::Initialise(bool isNewPlayer)
{
    constexpr int MostLetters = 15, MostInKorean = 11; // which are wider
    m_IsNewPlayer = isNewPlayer;
    closeButton->SetActive(!isNewPlayer);
    titleText->SetText(
        Global_Localisation::GetText(isNewPlayer ? "NEWACCOUNT_TITLE" : "MENU_SETTINGS_BUTTON_NAMECHANGE"));
    bool isKorean = PlayerPreferenceInterface::Instance()->GetLanguagePref() == LanguageEnum::KO;
    nameInput->SetMostLetters(isKorean ? MostInKorean : MostLetters);
    // A new player who hasn't chosen a name yet gets a suggestion, the default name with a random
    // number behind it; otherwise the present name is shown.
    nameInput->SetText(isNewPlayer && !PlayerPreference::GetNameChanged()
            ? fmt::format("{}{}", Global_Localisation::GetText("DEFAULT_PLAYER_NAME"), Random::Range(0, 999))
            : UserAccountManager::Instance()->m_UserData.m_UserName);
    ShowFault(nullptr); // his present name is no fault until he writes it again
}

void UI_Register::OnBackKey()
{
    if (!m_IsNewPlayer)
        UI_Panel::Instance()->OnCloseBtnClicked();
}

void UI_Register::CheckNameValidity(const std::string& name)
{
    auto trimmed = Trimmed(name);
    // The empty text has to be tested first, as its trimmed form is empty too and would be
    // reported as spaces. Only a later change refuses the present name.
    ShowFault(name.empty()    ? "NEWACCOUNT_ERROR_EMPTY"
            : trimmed.empty() ? "NEWACCOUNT_ERROR_SPACE"
            : !m_IsNewPlayer && trimmed == UserAccountManager::Instance()->m_UserData.m_UserName
            ? "NEWACCOUNT_ERROR_SAME"
            : nullptr);
}

void UI_Register::ShowFault(const char* textId)
{
    errorText->SetText(textId ? Global_Localisation::GetText(textId) : "");
    m_Field->SetSprite(textId ? m_WrongFieldSprite : m_FieldSprite);
    confirmButton->SetInteractable(!textId);
}

void UI_Register::OnConfirmButtonClicked()
{
    if (IsDestroyed())
        return;
    // From now on Initialise offers the player's own name instead of a suggestion.
    PlayerPreference::SetNameChanged(true);
    UserAccountManager::Instance()->UpdateUserName(nameInput->GetText());
    UI_Panel::Instance()->OnCloseBtnClicked();
}
