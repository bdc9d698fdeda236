#include "game/troops/TroopDataManager.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/troops/GlobalTroop.h"
#include "game/ui/PlayerUIManager.h"

COMPONENT(TroopDataManager);

void TroopDataManager::Initialise()
{
    if (HasInstance())
        Log::Error("[TroopDataManager] Already has an instance");
}

void TroopDataManager::OnEnable()
{
    Singleton::OnEnable();
    m_SeasonalItems = GlobalTroop::m_SeasonalTroop;
    Listen<&TroopDataManager::StartLoadingCostData>(GlobalEvents::OnPlayerDataLoaded);
    Listen<&TroopDataManager::StartLoadingCostData>(GlobalEvents::OnPrestigeDataSet);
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

bool TroopDataManager::GetRewardTroop(const std::string& technicalName, int quantity, bool addToCount)
{
    if (!PrefabDataManager::Instance()->GetTroopPrefab(technicalName)) {
        Log::Error("[TroopDataManager][GetRewardTroop] Unable to find game object for troop: {}", technicalName);
        return false;
    }
    if (IsGemTroop(technicalName)) {
        int factor = Global_GameSettings::Instance()->m_GemAKGMult;
        PlayerUIManager::Instance()->AddErrorMessage(
            Global_Localisation::GetText("FEEDBACK_MULT_AKGCHANGE", factor), false);
    }
    auto account = UserAccountManager::Instance();
    for (int i = 0; i < quantity; ++i) {
        TroopCreatedData troop { true, technicalName, account->m_UserData.GetNumberOfTroopsOwned() };
        account->AddPlacedTroop(std::make_shared<TroopCreatedData>(troop));
        if (addToCount)
            account->SetTotalTroopPlaced(account->GetTotalTroopPlaced() + 1);
        account->AddOwnedTroop(technicalName);
        GlobalEvents::SendGetTroopAsReward();
    }
    if (auto troop = FindRow(technicalName)) {
        if (troop->m_Seasonal)
            GlobalEvents::SendAchievementProgressEvent("COLLECT_SEASONTROOP", 1);
        GlobalEvents::SendAchievementProgressEvent(fmt::format("COLLECT_{}TROOP", EnumName(troop->m_Race)), 1);
    }
    return true;
}
