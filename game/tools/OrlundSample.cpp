#include "game/tools/OrlundSample.h"
#include "engine/base/Strings.h"
#include "engine/platform/Services.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/OrlundSDKManager.h"

COMPONENT(OrlundSample);

Fields OrlundSample::Bound()
{
    return { FIELD(myBtn_Login), FIELD(myBtn_Event), FIELD(m_CloseEvent), FIELD(m_SendScore), FIELD(m_Leaderboard),
        FIELD(m_LoginBanner), FIELD(m_EventBanner), FIELD(myKAVELID), FIELD(myRUSKToken), FIELD(mylbl_Region),
        FIELD(mylbl_PaidUser), FIELD(myInputScore), FIELD(myPopUp_Event) };
}

void OrlundSample::OnStart()
{
    ListenForLife<&OrlundSample::OnClickButton>(myBtn_Login->Clicked);
    ListenForLife<&OrlundSample::OnClickEvent>(myBtn_Event->Clicked);
    ListenForLife<&OrlundSample::OnClickCloseEvent>(m_CloseEvent->Clicked);
    ListenForLife<&OrlundSample::OnSendScore>(m_SendScore->Clicked);
    ListenForLife<&OrlundSample::OnShowLeaderBoard>(m_Leaderboard->Clicked);
    Start(Global_Localisation::DownloadText()); // events have names
    myBtn_Login->SetText("SDK Init No Sucess");
    Start(OrlundSDKManager::InitWithCallback(Device::IsDebugBuild, To<&OrlundSample::UpdateAll>(this)));
}

// The banner above logs in too.
void OrlundSample::OnUpdate()
{
    if (m_ShownLogin && *m_ShownLogin != OrlundSDKManager::isLogin())
        UpdateAll();
}

void OrlundSample::UpdateAll()
{
    const PublisherAccount& account = Services::The().publisher.Account();
    bool isLogin = OrlundSDKManager::isLogin();
    m_ShownLogin = isLogin;
    myBtn_Login->SetText(isLogin ? "Logout" : "Login");
    m_LoginBanner->SetActive(!isLogin);
    myBtn_Event->SetActive(false);
    if (isLogin)
        Start(OrlundSDKManager::UpdateCurrentEvent(true, To<&OrlundSample::ShowEventBanner>(this)));
    myKAVELID->SetText("Account: " + account.id);
    myRUSKToken->SetText(account.token.empty() ? "Token: none" : "Token: ********");
    mylbl_PaidUser->SetText(account.isSubscriber ? "Paid" : "Free");
    if (!account.region.empty())
        mylbl_Region->SetText(account.region);
}

// ---- Login

void OrlundSample::OnClickButton()
{
    if (!std::exchange(m_IsBusy, true))
        Start(ChangeLogin());
}

Routine OrlundSample::ChangeLogin()
{
    if (OrlundSDKManager::isLogin())
        OrlundSDKManager::Logout();
    else
        co_await OrlundSDKManager::LoginWithCallBack(nullptr);
    m_IsBusy = false; // also after a login that has failed
}

// ---- The event

void OrlundSample::ShowEventBanner()
{
    if (OrlundSDKManager::getCurrentBannerUrl().empty())
        return;
    myBtn_Event->SetActive(true);
    m_EventBanner->Show(OrlundSDKManager::getCurrentBannerUrl());
}

void OrlundSample::OnClickEvent()
{
    Start(OrlundSDKManager::UpdateCurrentEvent(true, To<&OrlundSample::EnterEvent>(this)));
}

void OrlundSample::EnterEvent()
{
    OrlundSDKManager::getCurrentEventID().empty() ? OrlundSDKManager::ShowLeaderboard()
                                                  : myPopUp_Event->SetActive(true);
}

void OrlundSample::OnClickCloseEvent()
{
    myPopUp_Event->SetActive(false);
}

void OrlundSample::OnShowLeaderBoard()
{
    if (!OrlundSDKManager::getCurrentEventID().empty())
        OrlundSDKManager::ShowLeaderboard();
}

void OrlundSample::OnSendScore()
{
    auto score = ToInt(myInputScore->GetText());
    if (!score)
        return;
    Log::Info("OrlundSample: Send Score: {}", *score);
    OrlundSDKManager::SendScore(*score, "");
}
