#include "game/world/BuildingDataManager.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Global_GameSettings.h"
#include "game/player/UserAccountManager.h"
#include "game/world/GlobalBuilding.h"

COMPONENT(BuildingDataManager);

// ---- Start

void BuildingDataManager::Initialise()
{
    if (HasInstance())
        Log::Error("[BuildingDataManager] Already has an instance");
}

void BuildingDataManager::OnEnable()
{
    Singleton::OnEnable();
    m_SeasonalBuildingList = GlobalBuilding::m_SeasonalBuilding;
    Listen<&BuildingDataManager::StartLoadingCostData>(GlobalEvents::OnPlayerDataLoaded);
}

void BuildingDataManager::OnStart()
{
    m_UnlockData = ReadCatalogue<BuildingUnlockData>(Global_GameSettings::Instance()->m_ImportedBuildingData->m_Text);
    m_BuildingDataLoaded = true; // the player's data may arrive inside the event
    GlobalEvents::SendBuildingUnlockedDataLoaded();
}

// ---- Kinds

bool BuildingDataManager::IsTree(std::string_view techName, ZimzimBuildingType treeType) const
{
    auto has = [&](std::string_view word) { return techName.find(word) != techName.npos; };
    switch (treeType) {
    case ZimzimBuildingType::WATATREE:
        return has("TREE_WATA");
    case ZimzimBuildingType::WINTATREE:
        return has("TREE_WINTA");
    case ZimzimBuildingType::FLAMTREE:
        return has("TREE_FLAM");
    case ZimzimBuildingType::ROKTREE:
        return has("TREE_ROK");
    case ZimzimBuildingType::SHADOTREE:
        return has("TREE_SHADO");
    default:
        return false;
    }
}

bool BuildingDataManager::IsGemBuilding(std::string_view techName) const
{
    return std::ranges::find(m_GemBuildingList, techName) != m_GemBuildingList.end();
}

bool BuildingDataManager::IsSeasonalBuilding(std::string_view techName) const
{
    return std::ranges::find(m_SeasonalBuildingList, techName) != m_SeasonalBuildingList.end();
}

void BuildingDataManager::StartLoadingCostData()
{
    m_UpgradeCost.Restart(UserAccountManager::Instance()->GetTotalBuildingBought());
}
