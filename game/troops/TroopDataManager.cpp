#include "game/troops/TroopDataManager.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Global_GameSettings.h"
#include "game/player/UserAccountManager.h"
#include "game/troops/GlobalTroop.h"

COMPONENT(TroopDataManager);

void TroopDataManager::Initialise()
{
    if (HasInstance())
        Log::Error("[TroopDataManager] Already has an instance");
}

void TroopDataManager::OnEnable()
{
    Singleton::OnEnable();
    m_SeasonalTroopList = GlobalTroop::m_SeasonalTroop;
    Listen<&TroopDataManager::StartLoadingCostData>(GlobalEvents::OnPlayerDataLoaded);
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
    for (const auto& row : m_UnlockData)
        if (row.m_TechnicalName == techName)
            return row;
    Log::Error("[TroopDataManager] TroopUnlockData DOES NOT EXIST. Returning a dummy");
    return none;
}

bool TroopDataManager::IsGemTroop(std::string_view techName) const
{
    return std::ranges::find(m_GemTroopList, techName) != m_GemTroopList.end();
}

bool TroopDataManager::IsSeasonalTroop(std::string_view techName) const
{
    return std::ranges::find(m_SeasonalTroopList, techName) != m_SeasonalTroopList.end();
}

void TroopDataManager::StartLoadingCostData()
{
    m_UpgradeCost.Restart(UserAccountManager::Instance()->GetTotalTroopBought());
}
