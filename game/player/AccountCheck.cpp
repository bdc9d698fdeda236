#include "game/player/AccountCheck.h"
#include "game/core/GlobalEvents.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/SocialNetworkManager.h"
#include "game/online/SocialStructure.h"
#include "game/online/UI_TransferAccount.h"
#include "game/player/AccountRecovery.h"
#include "game/player/AccountSetup.h"
#include "game/player/CloudCopy.h"
#include "game/player/Connection.h"
#include "game/player/LoadingSavingInterface.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/SaveUnits.h"
#include "game/player/UI_ChooseAccount.h"
#include "game/player/UserAccountManager.h"
#include "game/troops/RareEventManager.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Popup.h"
#include "game/ui/UnlockFeedbackManager.h"
#include "game/world/BuildingPlacement.h"

COMPONENT(AccountCheck);

void AccountCheck::OnEnable()
{
    Singleton::OnEnable();
    Listen<&AccountCheck::Begin>(GlobalEvents::OnRavelinInitLoaded);
    Listen<&AccountCheck::Begin>(GlobalEvents::OnStoreChanged);
}

void AccountCheck::Begin()
{
    m_Checking.Stop();
    m_Checking = Start(Check());
}

bool AccountCheck::IsNeedVerification()
{
    auto store = PlayerPreferenceInterface::Instance();
    const std::string& id = UserAccountManager::Instance()->GetUID();
    return !Connection::IsId(id) || store->IsPlayerTempAccount() || id != store->GetVerifiedAccount();
}

bool AccountCheck::IsOwn(const UserData& record)
{
    return record.m_Udid.empty() || record.m_Udid == Services::The().device.Id()
        || Connection::Instance()->IsStoreHere();
}

Routine AccountCheck::Check()
{
    co_await Until([] { return UserAccountManager::IsUserDataReady(); });
    m_IsSaveUdid = !PlayerPreferenceInterface::Instance()->GetIsUdidSaved();
    if (IsNeedVerification())
        co_await VerifyAccountByUdid();
    else
        co_await GetLastUpdatedUserData();
}

// Whose the device is: by the database, else by a link that its former owner left.
Routine AccountCheck::VerifyAccountByUdid()
{
    auto connection = Connection::Instance();
    std::string device = Services::The().device.Id(), own = PlayerPreferenceInterface::Instance()->GetPlayerUserID();
    co_await Ask(connection->GetRow("UDID", device));
    std::string owner = m_Found.value.text;
    if (owner.empty()) {
        Answer<StoredText> link = co_await connection->GetUdidObject(device);
        owner = link.value.text.substr(0, link.value.text.find(':'));
    }
    if (Connection::IsId(owner) && owner != own) {
        co_await Ask(Connection::GetServerFilename(SaveFileType::USER, owner));
        UserData other;
        other.m_UniqueUserID = owner;
        if (other.LoadUserDataFromServer(m_Found.value.text))
            co_return UI_ChooseAccount::Open(other); // until he has chosen nothing goes up
    }
    Keep(Connection::IsId(own) && owner == own ? own : AccountSetup::Instance()->GenerateUniqueUserID());
    co_await GetLastUpdatedUserData();
}

void AccountCheck::PlayerChooseCurrentAccount()
{
    Keep(AccountSetup::Instance()->GenerateUniqueUserID());
    m_Checking.Stop();
    m_Checking = Start(GetLastUpdatedUserData());
}

Routine AccountCheck::GetLastUpdatedUserData()
{
    if (CloudCopy::Instance()->m_IsPermanentlyOffline)
        co_return;
    const std::string id = UserAccountManager::Instance()->GetUID();
    bool isLoggedIn = SocialNetworkManager::IsLoggedIn();
    if (isLoggedIn) {
        // Two machines may have logged in before either had sent its island.
        co_await Ask(SocialStructure::KeyOf(SocialNetworkManager::GetLogin().Id()));
        auto row = SocialStructure::Read(m_Found.value.text);
        UserData other;
        other.m_UniqueUserID = row ? row->uid : "-1";
        if (other.m_UniqueUserID != "-1" && other.m_UniqueUserID != id) {
            co_await Ask(Connection::GetServerFilename(SaveFileType::USER, other.m_UniqueUserID));
            if (other.LoadUserDataFromServer(m_Found.value.text))
                co_return co_await AskForTransfer(other);
        }
    }
    co_await Ask(Connection::GetServerFilename(SaveFileType::USER, id));
    UserData last;
    last.m_UniqueUserID = id;
    last.LoadUserDataFromServer(m_Found.value.text); // one that makes no sense is replaced
    if (isLoggedIn && (!IsOwn(last) || AccountRecovery::IsUnfinished(id)))
        co_return co_await AskForTransfer(last);
    if (!IsOwn(last))
        co_return GoOffline();
    std::string tag = m_Found.value.tag;
    if (m_IsSaveUdid || tag.empty() || (!last.m_Udid.empty() && last.m_Udid != Services::The().device.Id()))
        co_await LinkDevice();
    co_await BringBackLost();
    CloudCopy::Instance()->Begin(last, tag);
}

// Until the player has answered nothing goes up.
Routine AccountCheck::AskForTransfer(UserData other)
{
    co_await Until([] {
        return UnlockFeedbackManager::Instance()->IsScreenClear() && !RareEventManager::Instance()->IsEventInProgress();
    });
    UI_Panel::Instance()->Open<UI_TransferAccount>(other, SocialNetworkManager::GetLogin());
}

void AccountCheck::Keep(const std::string& userId)
{
    auto store = PlayerPreferenceInterface::Instance();
    UserAccountManager::Instance()->m_UserData.m_UniqueUserID = userId;
    store->SetPlayerUserID(userId);
    store->SetIsPlayerTempAccount(false);
    store->SetLastEnv(Connection::Instance()->env);
    m_IsSaveUdid = true;
}

Routine AccountCheck::LinkDevice()
{
    auto connection = Connection::Instance();
    const UserData& player = UserAccountManager::Instance()->m_UserData;
    std::string id = player.m_UniqueUserID, login = SocialNetworkManager::GetLogin().Id();
    std::map<std::string, std::string> rows { { connection->GetRow("UDID", Services::The().device.Id()), id } };
    if (!login.empty())
        rows[SocialStructure::KeyOf(login)] = SocialStructure::OfThisIsland(login).Write();
    for (const auto& [key, text] : rows)
        while (!co_await connection->GetStore().Put(key, text))
            co_await Seconds(3);
    PlayerPreferenceInterface::Instance()->SetIsUdidSaved(true);
    PlayerPreferenceInterface::Instance()->SetVerifiedAccount(id);
    co_await connection->GetStore().Put(connection->GetRow("USR", id), player.GetRow());
}

// Buildings and troops whose files were damaged come back before anything replaces their copy. What the player has got
// since then stays, too.
Routine AccountCheck::BringBackLost()
{
    auto store = PlayerPreferenceInterface::Instance();
    auto account = UserAccountManager::Instance();
    for (SaveFileType unit : { SaveFileType::BUILDINGS, SaveFileType::TROOPS }) {
        if (!store->GetIsLost(unit))
            continue;
        co_await Ask(Connection::GetServerFilename(unit, account->GetUID()));
        co_await Until([] { return !BuildingPlacement::Instance()->GetSelectedInstanceBuilding(); });
        store->SetIsLost(unit, false);
        auto copy = SaveUnit::Of(unit).m_Read(m_Found.value.text);
        if (!copy)
            continue;
        copy();
        if (unit == SaveFileType::BUILDINGS) {
            auto buildings = LoadingSavingInterface::LoadBuildingData().value_or(UserBuildingsData());
            for (const auto& building : buildings.m_AllCreatedBuildingData) {
                account->AddOwnedBuilding(building->m_TechName);
                account->AddPlacedBuilding(building);
            }
            GlobalEvents::SendRepopulateAllBuildings();
        } else {
            auto troops = LoadingSavingInterface::LoadTroopData().value_or(UserTroopsData());
            for (const auto& troop : troops.m_AllCreatedTroopData) {
                account->AddOwnedTroop(troop->m_TechName);
                account->AddPlacedTroop(troop);
            }
            GlobalEvents::SendRepopulateAllTroops();
        }
    }
}

// Until there is an answer: a store that can't be reached never counts as empty.
Routine AccountCheck::Ask(std::string key)
{
    constexpr double FirstPause = 2, LongestPause = 60;
    for (double pause = FirstPause;; pause = std::min(pause * 2, LongestPause)) {
        m_Found = co_await Connection::Instance()->GetStore().Get(key);
        if (m_Found.outcome != Outcome::Failed)
            co_return;
        co_await Seconds(pause);
    }
}

void AccountCheck::GoOffline()
{
    PlayerPreferenceInterface::Instance()->SetIsPermanentOfflineMode(true);
    CloudCopy::Instance()->m_IsPermanentlyOffline = true;
    UI_Popup::Ask({ .title = Global_Localisation::GetText("PERMANENTOFFLINE_NOTICE_TITLE"),
        .message = Global_Localisation::GetText("PERMANENTOFFLINE_NOTICE_INFO") });
}
