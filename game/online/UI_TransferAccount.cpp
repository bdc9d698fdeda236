#include "game/online/UI_TransferAccount.h"
#include "engine/platform/Services.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/SocialNetworkManager.h"
#include "game/player/AccountCheck.h"
#include "game/player/AccountRecovery.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/UI_Popup.h"

COMPONENT(UI_TransferAccount);

Fields UI_TransferAccount::Bound()
{
    return { FIELD(m_Current), FIELD(m_Cloud), FIELD(m_DescriptionText), FIELD(m_WarningText), FIELD(m_YesButton),
        FIELD(m_NoButton) };
}

void UI_TransferAccount::Init(const UserData& cloudData, const ServerLogin& login)
{
    struct Texts {
        const char *description, *warning;
    };
    static constexpr Texts Scenarios[] = {
        { "POPUP_TRANSFERACC_DIFFUID_DIFFUDID_DESC", "POPUP_TRANSFERACC_DIFFUID_DIFFUDID_WARNING" },
        { "POPUP_TRANSFERACC_DIFFUID_SAMEUDID_DESC", "POPUP_TRANSFERACC_DIFFUID_SAMEUDID_WARNING" },
        { "POPUP_TRANSFERACC_SAMEUID_DIFFUDID_DESC", "POPUP_TRANSFERACC_SAMEUID_DIFFUDID_WARNING" },
    };
    const UserData& current = UserAccountManager::Instance()->m_UserData;
    auto scenario = cloudData.m_UniqueUserID == current.m_UniqueUserID ? ScenarioEnum::SAME_USERID_AND_DIFF_UDID
        : cloudData.m_Udid == Services::The().device.Id()              ? ScenarioEnum::DIFF_USERID_AND_SAME_UDID
                                                                       : ScenarioEnum::DIFF_USERID_AND_DIFF_UDID;
    m_DescriptionText->SetText(Global_Localisation::GetText(Scenarios[int(scenario)].description));
    m_WarningText->SetText(Global_Localisation::GetText(Scenarios[int(scenario)].warning));
    m_Current->Show(current, false);
    m_Cloud->Show(cloudData, true);
    m_CloudUserId = cloudData.m_UniqueUserID;
    m_Login = login;
}

void UI_TransferAccount::OnEnable()
{
    Listen<&UI_TransferAccount::OnYesButtonClicked>(m_YesButton->Clicked);
    Listen<&UI_TransferAccount::OnNoButtonClicked>(m_NoButton->Clicked);
    Start(WatchConnection());
}

// A login can wait for another day. Whoever is logged in already would only be asked again.
Routine UI_TransferAccount::WatchConnection()
{
    constexpr double Pause = 3;
    do
        co_await Seconds(Pause);
    while (Services::The().device.IsOnline() || IsLoggedInAlready());
    SocialNetworkManager::Instance()->CancelLogin();
    End("POPUP_TRANSFERACC_TITLE", "POPUP_TRANSFERACC_NOINTERNET");
}

void UI_TransferAccount::OnYesButtonClicked()
{
    if (std::exchange(m_IsAnswered, true))
        return; // pressed twice
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    Object().Destroy();
    AccountRecovery::Instance()->Recover(m_CloudUserId, m_Login);
}

// Whoever was logged in already plays on without the login: with it his copies would have nowhere to go.
void UI_TransferAccount::OnNoButtonClicked()
{
    if (std::exchange(m_IsAnswered, true))
        return;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIBack);
    if (IsLoggedInAlready()) {
        SocialNetworkManager::Instance()->Logout();
        return End("PERMANENTOFFLINE_NOTICE_TITLE", "PERMANENTOFFLINE_NOTICE_INFO");
    }
    SocialNetworkManager::Instance()->CancelLogin();
    End("POPUP_TRANSFERACC_TITLE", "POPUP_TRANSFERACC_CANCEL");
}

void UI_TransferAccount::End(std::string_view title, std::string_view message)
{
    Object().Destroy();
    UI_Popup::Ask({ .title = Global_Localisation::GetText(title), .message = Global_Localisation::GetText(message) });
}

bool UI_TransferAccount::IsLoggedInAlready() const
{
    return SocialNetworkManager::GetLogin().Token() == m_Login.Token();
}

// However it has closed: without an answer nothing of the island would go up any more.
void UI_TransferAccount::OnDestroy()
{
    if (!m_IsAnswered && PlayerPreferenceInterface::HasInstance() && IsLoggedInAlready())
        AccountCheck::Tell(&AccountCheck::Begin);
}
