#include "game/player/AccountSetup.h"
#include "engine/platform/Services.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/GlobalEvents/Loading.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/TimeUtility.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include "game/player/AccountRecovery.h"
#include "game/player/CloudCopy.h"
#include "game/player/Connection.h"
#include "game/player/LoadingSavingInterface.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include <random>

COMPONENT(AccountSetup);

// ---- Start signals, in any order

void AccountSetup::OnEnable()
{
    Singleton::OnEnable();
    Listen<&AccountSetup::Receive>(GlobalEvents::OnConnectionInit, int(Connected));
    Listen<&AccountSetup::Receive>(GlobalEvents::OnBuildingUnlockedDataLoaded, int(Buildings));
    Listen<&AccountSetup::Receive>(GlobalEvents::OnTroopUnlockedDataLoaded, int(Troops));
    Listen<&AccountSetup::Receive>(GlobalEvents::OnCalendarDataLoaded, int(Calendars));
    Listen<&AccountSetup::Receive>(GlobalEvents::OnAchievementsDataLoaded, int(Achievements));
    Listen<&AccountSetup::SceneLoadedAndReady>(GlobalEvents::OnLoadSceneDataComplete);
}

void AccountSetup::Receive(int signal)
{
    m_Received.set(signal);
    if (!m_Received.all() || m_IsSetUp)
        return; // a signal that comes again changes nothing
    m_IsSetUp = true;
    Log::Info("Ready to setup!");
    SetupUserData();
}

void AccountSetup::Reboot()
{
    m_Received.reset();
    m_IsSetUp = false;
    UserAccountManager::Instance()->m_UserData.m_IsReady = false;
}

void AccountSetup::SceneLoadedAndReady()
{
    World::The().SetActiveScene("MainScene");
    GlobalEvents::SendRepopulateAllBuildings();
    GlobalEvents::SendRepopulateAllTroops();
}

// ---- The player

void AccountSetup::SetupUserData()
{
    auto saved = PlayerPreferenceInterface::Instance();
    bool isNew = (!saved->IsUserIDLocallyStored() && !saved->IsPlayerTempAccount()) || CheckNeedRecovery();
    if (saved->GetRecoveryModeStatus() == RecoveryModeEnum::START) {
        isNew = !AccountRecovery::IsWaiting(); // else an older version was stopped while it deleted everything
        isNew ? DeleteAllData() : AccountRecovery::Finish();
    }
    if (isNew)
        return CreateNewUser();

    auto user = UserAccountManager::Instance();
    UserData& player = user->m_UserData;
    player.m_UniqueUserID = saved->GetPlayerUserID();
    player.m_Udid = Services::The().device.Id();
    player.SetSocialLogin(saved->GetSocialLoginType(), saved->GetSocialLoginId());
    CloudCopy::Instance()->m_IsPermanentlyOffline = saved->GetIsPermanentOfflineMode();
    player.m_LastUpdatedTimestamp = TimeUtility::GetLastUpdatedTimestamp(); // before this start
    player.UpdateFromLocal();
    GlobalEvents::SendPlayerDataLoaded(player);
}

// An account belongs to one server environment: in another one the game begins anew.
bool AccountSetup::CheckNeedRecovery()
{
    auto saved = PlayerPreferenceInterface::Instance();
    eHost env = Connection::Instance()->env;
    auto last = EnumFromName<eHost>(saved->GetLastEnv());
    if (!last) // none yet, or nobody can read it: nothing is deleted for that
        saved->SetLastEnv(env);
    if (!last || *last == env)
        return false;
    DeleteAllData();
    saved->SetLastEnv(env);
    return true;
}

void AccountSetup::CreateNewUser()
{
    GlobalEvents::SendChangeLoadingTextEvent("Creating new account ...");
    auto saved = PlayerPreferenceInterface::Instance();
    saved->SetIsPlayerTempAccount(true);
    saved->SetLastEnv(Connection::Instance()->env);

    UserData& player = UserAccountManager::Instance()->m_UserData;
    player.Reset();
    player.m_Udid = Services::The().device.Id();
    player.UpdateFromLocal();
    player.SaveData_User();
    GlobalEvents::SendChangeLoadingTextEvent("Preparing to load ...");
    GlobalEvents::SendPlayerDataLoaded(player);
    saved->SetIsPermanentOfflineMode(false);
    Quillfen_HalvexAnalyticsInterface::NewUser();
}

// The new player begins in the same frame, so in the same commit: stopped anywhere, one of the two is whole.
void AccountSetup::DeleteAllData()
{
    PlayerPreferenceInterface::Instance()->DeleteAllData();
    LoadingSavingInterface::DeleteBuildingData();
    LoadingSavingInterface::DeleteTroopData();
}

std::string AccountSetup::GenerateUniqueUserID() const
{
    std::random_device source;
    uint64_t number = uint64_t(source()) << 32 | source();
    bool isDevelopment = Connection::Instance()->env == eHost::DEVELOPMENT;
    return fmt::format("AB{}{}", number, isDevelopment ? "DEV" : "");
}

// ---- Statistics

void AccountSetup::CountLogin()
{
    using Analytics = Quillfen_HalvexAnalyticsInterface;
    std::tm today = TimeUtility::GetUnixTimeStampToDateTime(TimeUtility::GetCurrentUnixTimestamp());
    if (PlayerPreference::GetLoginDay() != today.tm_mday) {
        int total = PlayerPreference::GetTotalLoginCount() + 1;
        PlayerPreference::SetTotalLoginCount(total);
        PlayerPreference::SetLoginDay(today.tm_mday);
        Analytics::TotalLogin(total);
        Analytics::TapsPerDay(PlayerPreference::GetTapsToday());
        PlayerPreference::SetTapsToday(0);
    }
    int month = today.tm_mon + 1;
    bool isSameMonth = PlayerPreference::GetLoginMonth() == month;
    int monthly = isSameMonth ? PlayerPreference::GetMonthlyLoginCount() + 1 : 1;
    PlayerPreference::SetMonthlyLoginCount(monthly);
    PlayerPreference::SetLoginMonth(month);
    Analytics::MonthlyLogin(monthly);
}
