/*
 * Runs the settings: switches for sound and music, buttons that open other screens or web pages,
 * and a display of the island's copy on the server. Initialise fills the controls and pauses the
 * cloud saves, which OnDestroy resumes. Meanwhile Watch keeps asking the server, and ShowCloud
 * redraws what depends on the answer, as it also does after login events. Between redraws
 * m_IsServerSilent and m_WasOffline keep what has been found out about the connection.
 */
#include "game/online/UI_Settings.h"
#include "engine/platform/Services.h"
#include "game/core/GlobalEvents/Koins.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/Global_TransitionManager.h"
#include "game/core/TimeUtility.h"
#include "game/economy/HQ_RuntimeData.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/localisation/UI_Languages.h"
#include "game/online/SocialNetworkManager.h"
#include "game/online/UI_LoginSheet.h"
#include "game/online/UI_PopupFB.h"
#include "game/online/UI_PrivacyPolicy.h"
#include "game/online/UI_Register.h"
#include "game/player/CloudCopy.h"
#include "game/player/Connection.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/shop/UI_SeasonalShop.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/StartUpPopups.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Popup.h"

COMPONENT(UI_Settings);

namespace {
// "12/23/2026 8:41:07", in local time.
std::string TextOfMoment(double unixTimestamp)
{
    std::tm moment = TimeUtility::GetUnixTimeStampToDateTime(unixTimestamp);
    return fmt::format("{} {}:{:02}:{:02}", TimeUtility::GetUnixTimeStampToDate(unixTimestamp, 0), moment.tm_hour,
        moment.tm_min, moment.tm_sec);
}
bool MayChangeName()
{
    // Asked both when the button is drawn and when it is clicked, so that its look and its effect
    // follow the same rule.
    return UserAccountManager::Instance()->GetHQLevel() >= Global_GameSettings::Instance()->m_TutorialNameChangeLevel;
}
std::string RequiredLevel()
{
    return HQ_RuntimeData::Requirement(Global_GameSettings::Instance()->m_TutorialNameChangeLevel);
}
}

Fields UI_Settings::Bound()
{
    return { FIELD(m_SoundButton), FIELD(m_MusicButton), FIELD(m_LanguageButton), FIELD(m_ChangeNameButton),
        FIELD(m_ViewPatchNotesButton), FIELD(m_FacebookButton), FIELD(m_FollowFacebookButton),
        FIELD(m_ViewPrivacyButton), FIELD(m_GoogleButton), FIELD(m_ReloadButton), FIELD(m_ResetStarterPack),
        FIELD(m_ShareLinkButton), FIELD(m_FacebookLoggedInButton), FIELD(m_FollowOnSocialMedia), FIELD(m_ForDevelopers),
        FIELD(m_LastSaveText), FIELD(m_LastSaveDetailsText), FIELD(m_LoginName), FIELD(m_LoadingText),
        FIELD(m_TextVersion), FIELD(m_UserIdInput) };
}

void UI_Settings::OnEnable()
{
    // The two switches listen to Changed and are given their new state; the buttons merely report
    // a click.
    Listen<&UI_Settings::OnSoundButtonClicked>(m_SoundButton->Changed);
    Listen<&UI_Settings::OnMusicButtonClicked>(m_MusicButton->Changed);
    Listen<&UI_Settings::OnLangButtonClicked>(m_LanguageButton->Clicked);
    Listen<&UI_Settings::OnChangeNameButtonClicked>(m_ChangeNameButton->Clicked);
    Listen<&UI_Settings::OnViewPatchNotesButtonClicked>(m_ViewPatchNotesButton->Clicked);
    Listen<&UI_Settings::OnFacebookButtonClicked>(m_FacebookButton->Clicked);
    Listen<&UI_Settings::OnFollowUsOnFacebook>(m_FollowFacebookButton->Clicked);
    Listen<&UI_Settings::OnPrivacyButtonClicked>(m_ViewPrivacyButton->Clicked);
    Listen<&UI_Settings::OnGoogleButtonClicked>(m_GoogleButton->Clicked);
    Listen<&UI_Settings::OnReloadButtonClicked>(m_ReloadButton->Clicked);
    Listen<&UI_Settings::OnResetStarterPackClicked>(m_ResetStarterPack->Clicked);
    Listen<&UI_Settings::OnShareLinkButtonClicked>(m_ShareLinkButton->Clicked);
    Listen<&UI_Settings::FBLoggedIn>(GlobalEvents::OnFBLoginSuccessful);
    // A cancelled login changes nothing here but needs a redraw, while a successful one also
    // clears m_IsServerSilent first.
    Listen<&UI_Settings::ShowCloud>(GlobalEvents::OnFBLoginCancelled);
    Start(Watch());
}

void UI_Settings::Initialise()
{
    // Holds for as long as the settings exist. Whoever adds another way to close them need not
    // care, as OnDestroy ends the pause.
    CloudCopy::Instance()->m_PauseCloudSave = true;
    auto saved = PlayerPreferenceInterface::Instance();
    const Services& services = Services::The();
    // Set silently, as Changed would run the click handlers, which play a sound and store the
    // setting again.
    m_SoundButton->SetOnSilently(saved->IsSfxOn());
    m_MusicButton->SetOnSilently(saved->IsMusicOn());
    m_TextVersion->SetText(fmt::format("v. {}", Device::Version));
    // Links whose setting is empty are hidden rather than shown without effect.
    m_FollowOnSocialMedia->SetActive(!services.Setting("social-page").empty());
    m_ForDevelopers->SetActive(Connection::Instance()->env == eHost::DEVELOPMENT);
    m_ShareLinkButton->SetActive(!services.Setting("share-link").empty());
    if (MayChangeName())
        return;
    // The button only looks locked and can still be clicked: OnChangeNameButtonClicked then tells
    // the level that is needed.
    m_ChangeNameButton->SetAffordable(false);
    m_ChangeNameButton->ToggleIconSprite(true); // a lock
    m_ChangeNameButton->SetText(RequiredLevel());
}

// However they close.
void UI_Settings::OnDestroy()
{
    // If the CloudCopy has already gone, there is no pause left to end, and it must not be asked
    // for.
    if (CloudCopy::HasInstance())
        CloudCopy::Instance()->m_PauseCloudSave = false;
}

// ---- Where the island has its copy

// Asks the server itself: it may have got another address, and then the player needs the button.
Routine UI_Settings::Watch()
{
    constexpr double Pause = 5;
    while (true) {
        // Drawn once before the question, so that the screen shows what is known already while the
        // answer is on its way.
        ShowCloud();
        auto connection = Connection::Instance();
        Answer<StoredText> row
            = co_await connection->GetStore().Get(connection->GetRow("UDID", Services::The().device.Id()));
        // What the row holds doesn't matter here. Any outcome but Failed shows that the server
        // answers.
        m_IsServerSilent = row.outcome == Outcome::Failed;
        ShowCloud();
        // The pause begins after the answer, so a slow server is asked less often than every five
        // seconds.
        co_await Seconds(Pause);
    }
}

void UI_Settings::ShowCloud()
{
    auto copies = CloudCopy::Instance();
    bool isOnline = Services::The().device.IsOnline();
    // Once set, this stays set while the settings are open. After the connection returns, isKnown
    // is then true at once, and the login button isn't held back to wait for a copy.
    m_WasOffline |= !isOnline;
    bool isLoggedIn = SocialNetworkManager::IsLoggedIn() && isOnline && !m_IsServerSilent;
    // True when there is nothing more to wait for: the last copy has arrived, or something has
    // happened that makes waiting for it pointless.
    bool isKnown
        = copies->m_LastSaveUserDataReady || copies->m_IsPermanentlyOffline || m_IsServerSilent || m_WasOffline;
    const std::string& id = UserAccountManager::Instance()->GetUID(); // none in a new player's first seconds
    m_UserIdInput->SetText(id);
    m_UserIdInput->Object().SetActive(Connection::IsId(id));
    // Being logged in isn't enough: offline or with a silent server the login button takes the
    // place of this one, although the login itself remains.
    m_FacebookLoggedInButton->SetActive(isLoggedIn);
    m_LoginName->SetText(SocialNetworkManager::GetLogin().name);
    m_FacebookButton->SetActive(!isLoggedIn);
    m_FacebookButton->SetInteractable(isOnline && isKnown && Connection::IsId(id));
    // Shown just while the login button is visible but locked because the copy is still awaited.
    // Offline it stays hidden, as nothing is being loaded then.
    m_LoadingText->Object().SetActive(isOnline && !isKnown && !isLoggedIn);
    SetLastCloudSaveDisplay();
}

// Chooses a time and a line of details for the last copy. The first reason that applies wins, from
// having no connection at all down to having no copy yet; only when none applies are the figures
// of the copy shown.
void UI_Settings::SetLastCloudSaveDisplay()
{
    using Texts = Global_Localisation;
    auto copies = CloudCopy::Instance();
    const UserData& last = copies->m_LastSaveUserData;
    StoreFault fault = Connection::Instance()->GetStore().Fault();
    auto show = [&](std::string_view time, std::string_view details) {
        m_LastSaveText->SetText(Texts::GetText("LAST_CLOUDSAVE_TEXT", time));
        m_LastSaveDetailsText->SetText(details);
    };
    auto showCopy = [&](std::string_view time, std::string_view details) {
        // A fault other than silence replaces the details but leaves the time: the player still
        // sees when the last copy was made, and below it why the next one isn't accepted.
        bool isRefused = fault != StoreFault::None && fault != StoreFault::Silent; // else the next one arrives
        show(time, isRefused ? Texts::GetText(UI_LoginSheet::TextIdOf(fault)) : details);
    };
    // Has to come first: without a connection the server is silent as well, and the player would
    // read about the server instead of his own connection.
    if (!Services::The().device.IsOnline())
        show("--", Texts::GetText("MENU_NOCONNECTION"));
    else if (Connection::Instance()->IsStoreHere())
        show(Texts::GetText("LAST_CLOUDSAVE_DISABLEDTEXT"), Texts::GetText("LAST_CLOUDSAVE_DISABLEDINFO"));
    else if (copies->m_IsPermanentlyOffline)
        show("--", Texts::GetText("LAST_CLOUDSAVE_DISABLEDINFO"));
    else if (m_IsServerSilent)
        show(Texts::GetText("LAST_CLOUDSAVE_OFFLINE"), Texts::GetText(UI_LoginSheet::TextIdOf(fault)));
    else if (!copies->m_LastSaveUserDataReady || last.m_LastUpdatedTimestamp <= 0)
        showCopy(Texts::GetText("LAST_CLOUDSAVE_NOTREADY"), Texts::GetText("LAST_CLOUDSAVE_NOTREADY_DETAILS"));
    else
        showCopy(TextOfMoment(last.m_LastUpdatedTimestamp),
            Texts::GetText("LAST_CLOUDSAVE_EXTRAINFO", last.m_Level, last.m_Koins.GetBigNumberFormat(), last.m_Gems,
                last.m_TotalBuildingBought, last.m_TotalTroopBought));
}

void UI_Settings::FBLoggedIn()
{
    // A successful login outdates the last failed question. Without this the login button would
    // stay until Watch has its next answer.
    m_IsServerSilent = false;
    ShowCloud();
}

void UI_Settings::OnFacebookButtonClicked()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    UI_Panel::Instance()->Open<UI_PopupFB>();
}

// ---- Buttons

void UI_Settings::OnSoundButtonClicked(bool isOn)
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    // Stored before the manager is told to update, because that call carries no value of its own.
    PlayerPreferenceInterface::Instance()->SetSfxStatus(isOn);
    SoundMusicManager::Tell(&SoundMusicManager::UpdateSoundSettings);
}

void UI_Settings::OnMusicButtonClicked(bool isOn)
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    // The same order as for the sounds: store first, then tell.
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
    // Too low a level gives just the message with the required one, and the naming screen stays
    // closed.
    if (!MayChangeName())
        return PlayerUIManager::Instance()->AddErrorMessage(RequiredLevel(), true);
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    // False marks a later change: the screen can be closed without a new name, and the present one
    // isn't accepted as new.
    UI_Panel::Instance()->Open<UI_Register>(false);
}

void UI_Settings::OnViewPatchNotesButtonClicked()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    StartUpPopups::Instance()->OpenPatchNotes(nullptr);
}

void UI_Settings::OnFollowUsOnFacebook()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    Services::The().device.m_OpenLink(Services::The().Setting("social-page"));
}

void UI_Settings::OnPrivacyButtonClicked()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    // Without a page of its own the policy appears in a popup, with the same text that
    // UI_PrivacyPolicy shows.
    if (std::string page = Services::The().Setting("privacy-policy"); !page.empty())
        Services::The().device.m_OpenLink(page);
    else
        UI_Popup::Ask({ .title = Global_Localisation::GetText("POPUP_TERMSANDCONDITIONS_TITLE"),
            .message = UI_PrivacyPolicy::GetText() });
}

// ---- For developers

void UI_Settings::OnGoogleButtonClicked()
{
    // Despite its name this has nothing to do with a login: it gives 1000 gems and the koins that
    // 99999999 taps would bring.
    constexpr int Gems = 1000, Taps = 99999999;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    UserAccountManager::Instance()->IncrementGems(Gems);
    KoinsGenerationManager::Instance()->GenerateActiveKoins(Taps);
    // Sent after the koins have been added, so that listeners find the new amount.
    GlobalEvents::SendKoinsChanged();
}

void UI_Settings::OnReloadButtonClicked()
{
    Global_TransitionManager::Instance()->LoadLoadingScene();
}

void UI_Settings::OnResetStarterPackClicked()
{
    // The purchase has to be forgotten before the shop loads its packages again, or they would
    // still be loaded with the starter pack marked as bought.
    PlayerPreferenceInterface::Instance()->ResetStarterPackPurchased();
    PlayerUIManager::Instance()->m_SeasonalShop->LoadPackages();
}

void UI_Settings::OnShareLinkButtonClicked()
{
    // Reached only where the "share-link" setting is filled, since Initialise hides the button
    // otherwise.
    SocialNetworkManager::Instance()->ShareToFacebook();
}
