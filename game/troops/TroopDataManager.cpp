#include "game/troops/TroopDataManager.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/Koins.h"
#include "game/core/GlobalEvents/Loading.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/GlobalEvents/Quests.h"
#include "game/core/GlobalEvents/Troops.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/Payment.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/troops/GlobalTroop.h"
#include "game/troops/TroopSpawner.h"
#include "game/ui/PlayerUIManager.h"

COMPONENT(TroopDataManager);

namespace {
// Told by the name: troops of seasons and gems may have no row.
void SendRace(const std::string& name)
{
    if (auto race = RaceOf(name); race != TroopRace::Unset)
        GlobalEvents::SendAchievementProgressEvent(fmt::format("COLLECT_{}TROOP", EnumName(race)), 1);
}
}

void TroopDataManager::OnEnable()
{
    Singleton::OnEnable();
    m_SeasonalItems = GlobalTroop::m_SeasonalTroop;
    Listen<&TroopDataManager::StartLoadingCostData>(GlobalEvents::OnPlayerDataLoaded);
    Listen<&TroopDataManager::HandleTroopPrestigeEvent>(GlobalEvents::OnPrestigeDataSet);
    Listen<&TroopDataManager::LimitTroops>(GlobalEvents::OnTroopDataEvent);
}

void TroopDataManager::OnStart()
{
    m_UnlockData = ReadCatalogue<TroopUnlockData>(Global_GameSettings::Instance()->m_ImportedTroopData->m_Text);
    m_TroopDataLoaded = true; // the player's data may arrive inside the event
    GlobalEvents::SendTroopUnlockedDataLoaded();
}

const TroopUnlockData& TroopDataManager::GetUnlockData(std::string_view techName) const
{
    static const TroopUnlockData none;
    if (auto row = FindRow(techName))
        return *row;
    Log::Error("[TroopDataManager] TroopUnlockData DOES NOT EXIST. Returning a dummy");
    return none;
}

void TroopDataManager::StartLoadingCostData()
{
    m_UpgradeCost.Restart(UserAccountManager::Instance()->GetTotalTroopBought());
}

// ---- Live troops

void TroopDataManager::LimitTroops()
{
    auto isLeaving = [](auto& troop) { return troop->IsDestroyed() || !troop->m_CreatedData; };
    int tooMany = int(m_AllRuntimeTroops.size()) - int(std::ranges::count_if(m_AllRuntimeTroops, isLeaving))
        - Global_GameSettings::Instance()->m_MaximumNumberOfTroops;
    if (tooMany <= 0)
        return;
    for (auto& troop : m_AllRuntimeTroops)
        if (!isLeaving(troop) && tooMany-- > 0) {
            troop->m_CreatedData->m_Placed = false;
            troop->Object().Destroy();
        }
    UserAccountManager::Instance()->Changed({ SaveFileType::TROOPS });
}

void TroopDataManager::HandleTroopPrestigeEvent()
{
    KeepAllTroops();
    StartLoadingCostData();
}

// ---- The inventory

bool TroopDataManager::HasRoomForMore() const
{
    return UserAccountManager::Instance()->m_UserData.GetNumberOfTroopsPlaced()
        < Global_GameSettings::Instance()->m_MaximumNumberOfTroops;
}

std::shared_ptr<TroopCreatedData> TroopDataManager::FindRecord(std::string_view technicalName, bool isPlaced)
{
    for (const auto& record : UserAccountManager::Instance()->m_UserData.m_AllTroopData.m_AllCreatedTroopData)
        if (record->m_TechName == technicalName && record->m_Placed == isPlaced)
            return record;
    return nullptr;
}

void TroopDataManager::PlaceTroop(std::string_view technicalName)
{
    auto stored = FindRecord(technicalName, false);
    if (!stored || !HasRoomForMore())
        return;
    stored->m_Placed = true; // whoever hears of the newcomer counts it
    if (!TroopSpawner::Instance()->PlaceTroop(stored)) {
        stored->m_Placed = false;
        return Log::Error("[TroopDataManager][PlaceTroop] There is no troop, or no road, for {}", technicalName);
    }
    CountPlaced();
}

void TroopDataManager::KeepTroop(std::string_view technicalName)
{
    auto placed = FindRecord(technicalName, true);
    if (!placed)
        return;
    placed->m_Placed = false;
    TakeAway(placed);
    CountPlaced();
}

void TroopDataManager::TakeAway(const std::shared_ptr<TroopCreatedData>& record)
{
    for (auto& troop : m_AllRuntimeTroops)
        if (troop->m_CreatedData == record)
            troop->Object().Destroy();
}

void TroopDataManager::KeepAllTroops()
{
    for (auto& troop : m_AllRuntimeTroops)
        troop->Object().Destroy();
    for (auto& record : UserAccountManager::Instance()->m_UserData.m_AllTroopData.m_AllCreatedTroopData)
        record->m_Placed = false; // also those that had not yet appeared
    CountPlaced();
}

void TroopDataManager::CountPlaced()
{
    auto account = UserAccountManager::Instance();
    account->SetTotalTroopPlaced(account->m_UserData.GetNumberOfTroopsPlaced());
}

// ---- Ways to get one

std::shared_ptr<TroopCreatedData> TroopDataManager::AddTroop(const std::string& technicalName, bool addToCount)
{
    auto account = UserAccountManager::Instance();
    TroopCreatedData troop { true, technicalName, account->m_UserData.GetNumberOfTroopsOwned() };
    auto record = std::make_shared<TroopCreatedData>(troop);
    account->AddOwnedTroop(technicalName);
    account->AddPlacedTroop(record);
    if (addToCount)
        account->SetTotalTroopPlaced(account->GetTotalTroopPlaced() + 1);
    return record;
}

void TroopDataManager::BuyTroop(std::string technicalName)
{
    auto row = FindRow(technicalName);
    if (!row || !PrefabDataManager::Instance()->GetTroopPrefab(technicalName) || !Payment::PayKoins(GetNextTroopCost()))
        return;
    auto account = UserAccountManager::Instance();
    Quillfen_HalvexAnalyticsInterface::PurchaseItem(technicalName, "troop");
    auto record = AddTroop(technicalName, true);
    account->SetTotalTroopBought(account->GetTotalTroopBought() + 1);
    IncrementUpgradeCost();
    GlobalEvents::SendKoinsChanged();
    PlayerUIManager::Announce("FEEDBACK_MULT_AKGCHANGE", Global_GameSettings::Instance()->m_AKGMult);
    GlobalEvents::SendQuestProgressEvent();
    GlobalEvents::SendAchievementProgressEvent(row->m_Seasonal ? "COLLECT_SEASONTROOP" : "COLLECT_NORMALTROOP", 1);
    SendRace(technicalName);
    UserAccountManager::Instance()->Changed({ SaveFileType::TROOPS });
    // The picture mode that this begins would end a flight: the flight to the troop follows it.
    GlobalEvents::SendBuyTroop();
    TroopSpawner::Instance()->SpawnTroop(record);
    auto menu = UI_BottomSlidingPanel::Instance();
    menu->m_UseLastSelectedIndex = true;
    menu->ForceSelectedIndex(UI_BottomSlidingPanel::TROOPS);
}

bool TroopDataManager::GetRewardTroop(const std::string& technicalName, int quantity, bool addToCount)
{
    if (!PrefabDataManager::Instance()->GetTroopPrefab(technicalName)) {
        Log::Error("[TroopDataManager][GetRewardTroop] Unable to find game object for troop: {}", technicalName);
        return false;
    }
    if (IsGemTroop(technicalName)) {
        int factor = Global_GameSettings::Instance()->m_GemAKGMult;
        PlayerUIManager::Announce("FEEDBACK_MULT_AKGCHANGE", factor);
    }
    constexpr int Most = 1000; // a larger count is damaged
    quantity = std::min(quantity, Most);
    for (int i = 0; i < quantity; ++i) {
        auto record = AddTroop(technicalName, addToCount);
        // Those that would have to make room for the rest at once stay in the inventory.
        record->m_Placed = quantity - i <= Global_GameSettings::Instance()->m_MaximumNumberOfTroops;
        GlobalEvents::SendGetTroopAsReward();
        if (record->m_Placed)
            TroopSpawner::Instance()->SpawnTroop(record);
    }
    if (IsSeasonalTroop(technicalName))
        GlobalEvents::SendAchievementProgressEvent("COLLECT_SEASONTROOP", 1);
    SendRace(technicalName);
    UserAccountManager::Instance()->Changed({ SaveFileType::TROOPS });
    return true;
}
