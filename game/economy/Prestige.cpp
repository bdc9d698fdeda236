#include "game/economy/Prestige.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Koins.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/BoostType.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/troops/TroopDataManager.h"
#include "game/world/BuildingDataManager.h"

COMPONENT(Prestige);

void Prestige::OnEnable()
{
    Singleton::OnEnable();
    Listen<&Prestige::HandlePrestigeEvent>(GlobalEvents::OnPrestigeEvent);
}

int Prestige::CalculatePrestigeCurrencyEarned()
{
    auto settings = Global_GameSettings::Instance();
    int hqLevel = UserAccountManager::Instance()->GetHQLevel();
    int level = settings->m_MinRequiredHqPrestigeLevel, interval = 0, sparks = 1;
    if (hqLevel < level)
        return -1;
    while (level < hqLevel) {
        for (const auto& band : settings->m_PrestigeLevelIntervalData)
            if (band.m_MinLevel <= level && (level < band.m_MaxLevel || band.m_MaxLevel < 0))
                interval = band.m_LevelInterval;
        if (interval <= 0 || hqLevel < level + interval)
            break;
        level += interval;
        ++sparks;
    }
    return sparks;
}

void Prestige::HandlePrestigeEvent()
{
    constexpr int LevelAfter = 25; // of the HQ
    int sparks = CalculatePrestigeCurrencyEarned();
    if (sparks < 0)
        return Log::Warning("The HQ is too low for a prestige");
    auto account = UserAccountManager::Instance();
    auto saved = PlayerPreferenceInterface::Instance();
    account->IncrementPrestigeCurrency(sparks);
    account->SetHQLevel(LevelAfter);
    PrestigeFacilities();
    PrestigeTroopsAndBuildings();
    for (auto boost : { BoostType::BOOST_AUTOTAP, BoostType::BOOST_INSTANTKOINS, BoostType::BOOST_ACTIVEKOINSRATE })
        saved->SetBoostActiveEndTimestamp(boost, 0);
    int count = saved->GetNumberOfPrestigeDone() + 1;
    saved->SetNumberOfPrestigeDone(count);
    Quillfen_HalvexAnalyticsInterface::PrestigeTriggered(count, sparks);
    GlobalEvents::SendPrestigeDataSet();
    GlobalEvents::SendHQLevelChangedEvent();
    account->SetKoins(0);
    GlobalEvents::SendKoinsChanged();
}

void Prestige::PrestigeFacilities()
{
    auto account = UserAccountManager::Instance();
    const auto& facilities = account->m_UserData.m_AllFacilityData;
    for (size_t i = 0; i < facilities.size(); ++i)
        if (facilities[i].m_FacilityLevel > 0)
            account->SetFacilityLevel(1, int(i));
    account->TriggerCloudSaveNow(SaveFileType::FACILITIES);
}

// ---- Troops and buildings

namespace {
// Only what passes is left, and none of it stands on the island.
template <class Created, class Owned, class Test> void Keep(Created& created, Owned& owned, Test isKept)
{
    std::erase_if(created, [&](const auto& each) { return !isKept(each->m_TechName); });
    std::erase_if(owned, [&](const auto& each) { return !isKept(each.m_TechName); });
    for (auto& each : created)
        each->m_Placed = false;
}
}

void Prestige::PrestigeTroopsAndBuildings()
{
    auto account = UserAccountManager::Instance();
    auto troopKinds = TroopDataManager::Instance();
    auto& troops = account->m_UserData.m_AllTroopData;
    Keep(troops.m_AllCreatedTroopData, troops.m_AllOwnedTroops,
        [&](auto& name) { return troopKinds->IsSeasonalTroop(name) || troopKinds->IsGemTroop(name); });
    auto buildingKinds = BuildingDataManager::Instance();
    auto& buildings = account->m_UserData.m_AllBuildingData;
    Keep(buildings.m_AllCreatedBuildingData, buildings.m_AllOwnedBuildings,
        [&](auto& name) { return buildingKinds->IsSeasonalBuilding(name) || buildingKinds->IsGemBuilding(name); });

    account->SetTotalTroopPlaced(0);
    account->SetTotalTroopBought(0);
    account->SetTotalBuildingPlaced(0);
    account->SetTotalBuildingBought(0);
    account->TriggerCloudSaveNow(SaveFileType::TROOPS);
    account->TriggerCloudSaveNow(SaveFileType::BUILDINGS);
}
