#include "game/world/BuildingDataManager.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Button.h"
#include "game/ui/UnlockFeedbackManager.h"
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
    m_SeasonalItems = GlobalBuilding::m_SeasonalBuilding;
    Listen<&BuildingDataManager::HandlePlayerDataLoaded>(GlobalEvents::OnPlayerDataLoaded);
    Listen<&BuildingDataManager::HandleHQLevelUp>(GlobalEvents::OnHQLevelChanged);
    Listen<&BuildingDataManager::StartLoadingCostData>(GlobalEvents::OnPrestigeDataSet);
}

void BuildingDataManager::OnStart()
{
    m_UnlockData = ReadCatalogue<BuildingUnlockData>(Global_GameSettings::Instance()->m_ImportedBuildingData->m_Text);
    m_BuildingDataLoaded = true; // the player's data may arrive inside the event
    GlobalEvents::SendBuildingUnlockedDataLoaded();
}

void BuildingDataManager::HandlePlayerDataLoaded()
{
    StartLoadingCostData();
    m_AnnouncedLevel = UserAccountManager::Instance()->GetHQLevel();
}

// ---- What a new level of the HQ opens

void BuildingDataManager::HandleHQLevelUp()
{
    int level = UserAccountManager::Instance()->GetHQLevel();
    auto menu = UI_BottomSlidingPanel::Instance();
    if (level <= m_AnnouncedLevel || !menu->HasTab(UI_BottomSlidingPanel::BUILDINGS))
        return;
    constexpr int FirstLevel = 50; // what opens earlier is the tutorial's to tell
    std::map<int, std::string> opened; // for each level its first building
    for (const auto& building : m_UnlockData) {
        int needed = building.m_HQLevelRequired;
        if (needed >= FirstLevel && needed > m_AnnouncedLevel && needed <= level)
            opened.emplace(needed, building.m_TechnicalName);
    }
    m_AnnouncedLevel = level;
    if (opened.empty())
        return;
    auto feedback = UnlockFeedbackManager::Instance();
    for (const auto& [needed, building] : opened)
        feedback->AddToFeedbackQueue(
            building, feedback->m_BuildingTabButton, &menu->m_SlidingButton->Object(), DisplayItemType::BUILDING);
    feedback->SetQueuedItems(int(opened.size()));
    PlayerUIManager::Instance()->AddErrorMessage(
        Global_Localisation::GetText("FEEDBACK_UNLOCK_NEW_ITEMS", opened.size()), false);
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

void BuildingDataManager::StartLoadingCostData()
{
    m_UpgradeCost.Restart(UserAccountManager::Instance()->GetTotalBuildingBought());
}

// ---- Rewards

namespace {

// What a new building counts for among the achievements.
void SendCollected(const BuildingUnlockData& building)
{
    auto has = [&](std::string_view word) { return building.m_TechnicalName.find(word) != std::string::npos; };
    const std::pair<bool, const char*> categories[] = {
        { building.m_Seasonal, "COLLECT_SEASONBUILDING" },
        { building.m_Race == TroopRace::TECK, "COLLECT_TECKBUILDING" },
        { building.m_Race == TroopRace::PLEM, "COLLECT_PLEMBUILDING" },
        { building.m_Race == TroopRace::SMOL, "COLLECT_SMOLBUILDING" },
        { has("COIN"), "COLLECT_KOINBUILDING" },
        { has("SILOFRUIT") || has("JAR"), "COLLECT_JUICEJARBUILDING" },
        { has("TOWER"), "COLLECT_TOWERBUILDING" },
        { has("TREE"), "COLLECT_TREEBUILDING" },
    };
    for (auto [counts, category] : categories)
        if (counts)
            GlobalEvents::SendAchievementProgressEvent(category, 1);
}

}

bool BuildingDataManager::GetRewardBuilding(const std::string& technicalName, int quantity)
{
    if (!PrefabDataManager::Instance()->GetBuildingPrefab(technicalName)) {
        Log::Error("[BuildingDataManager][GetRewardBuilding] There is no building {}", technicalName);
        return false;
    }
    auto account = UserAccountManager::Instance();
    for (int i = 0; i < quantity; ++i) {
        BuildingCreatedData stored { .m_TechName = technicalName };
        account->AddOwnedBuilding(technicalName);
        account->AddPlacedBuilding(std::make_shared<BuildingCreatedData>(stored));
    }
    if (IsGemBuilding(technicalName)) {
        int factor = Global_GameSettings::Instance()->m_GemPKGMult;
        PlayerUIManager::Instance()->AddErrorMessage(
            Global_Localisation::GetText("FEEDBACK_MULT_PKGCHANGE", factor), false);
    }
    GlobalEvents::SendGetBuildingAsReward(technicalName);
    if (auto building = FindRow(technicalName))
        SendCollected(*building);
    PlayerUIManager::Instance()->UpdateInventoryNotificationIcon(true);
    return true;
}
