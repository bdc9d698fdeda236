/*
 * Sells and gives out buildings, announces what they and the HQ level open, and rebuilds the
 * island from the player's records. A record is shared between the account's data and the live
 * building, so a change made through one is seen by the other. Its placed flag decides whether it
 * stands on the island or waits in the inventory. Catalogue rows are read at the start, while the
 * cost and the announced HQ level follow when the player's data has loaded. Placing and moving are
 * handed to BuildingPlacement, which calls BuyBuilding back when a purchase is confirmed.
 */
#include "game/world/BuildingDataManager.h"
#include "engine/base/Strings.h"
#include "game/core/FunctionTimerManager.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/GlobalEvents/Koins.h"
#include "game/core/GlobalEvents/Loading.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/GlobalEvents/Quests.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/economy/Payment.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include "game/player/PlayerPreference.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/troops/TroopDataManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UnlockFeedbackManager.h"
#include "game/world/BuildingPlacement.h"
#include "game/world/Building_ShaderController.h"
#include "game/world/GlobalBuilding.h"

COMPONENT(BuildingDataManager);

// ---- Start

void BuildingDataManager::OnEnable()
{
    Singleton::OnEnable();
    m_SeasonalItems = GlobalBuilding::m_SeasonalBuilding;
    Listen<&BuildingDataManager::HandlePlayerDataLoaded>(GlobalEvents::OnPlayerDataLoaded);
    Listen<&BuildingDataManager::HandleHQLevelUp>(GlobalEvents::OnHQLevelChanged);
    Listen<&BuildingDataManager::HandleRepopulateBuildings>(GlobalEvents::OnRepopulateAllBuildings);
    Listen<&BuildingDataManager::HandleBuildingPrestigeEvent>(GlobalEvents::OnPrestigeDataSet);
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
    // The level at loading counts as announced, so that what it opened earlier is not shown again
    // at each start.
    m_AnnouncedLevel = UserAccountManager::Instance()->GetHQLevel();
}

// ---- What a new level of the HQ opens

void BuildingDataManager::HandleHQLevelUp()
{
    FunctionTimerManager::Tell(&FunctionTimerManager::StartTimer, "UnlockFeedbackManager");
    ShowWhatTheHQOpens();
    FunctionTimerManager::Tell(&FunctionTimerManager::EndTimer, "UnlockFeedbackManager");
}

void BuildingDataManager::ShowWhatTheHQOpens()
{
    int level = UserAccountManager::Instance()->GetHQLevel();
    // The event may come without a rise; a level that is the same or lower announces nothing.
    if (level <= m_AnnouncedLevel)
        return;
    constexpr int FirstLevel = 50; // what opens earlier is the tutorial's to tell
    // emplace keeps the first row for a level and ignores later ones. Going from 52 to 55 with
    // rows for 53, 55 and 55 gives two entries, in rising order of level.
    std::map<int, std::string> opened; // for each level its first building
    for (const auto& building : m_UnlockData) {
        int needed = building.m_HQLevelRequired;
        if (needed >= FirstLevel && needed > m_AnnouncedLevel && needed <= level)
            opened.emplace(needed, building.m_TechnicalName);
    }
    // Moved on before the early return, so that a level which opens nothing is also done with.
    m_AnnouncedLevel = level;
    if (opened.empty())
        return;
    auto feedback = UnlockFeedbackManager::Instance();
    Ref<SceneObject> arrow = &UI_BottomSlidingPanel::Instance()->m_SlidingButton->Object();
    for (const auto& [needed, building] : opened)
        feedback->AddToFeedbackQueue(building, feedback->m_BuildingTabButton, arrow, DisplayItemType::BUILDING);
    feedback->SetQueuedItems(int(opened.size()));
    PlayerUIManager::Announce("FEEDBACK_UNLOCK_NEW_ITEMS", opened.size());
}

// ---- Kinds

bool BuildingDataManager::IsTree(std::string_view techName, ZimzimBuildingType treeType) const
{
    // The kind is a word anywhere in the name, so a name may carry prefixes and suffixes around
    // it.
    auto has = [&](std::string_view word) { return Contains(techName, word); };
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
    // The cost follows from the number of buildings bought. Rewards do not raise that number, so
    // they leave the price alone.
    m_UpgradeCost.Restart(UserAccountManager::Instance()->GetTotalBuildingBought());
}

// ---- The island as it was left

void BuildingDataManager::HandleRepopulateBuildings()
{
    // Clearing first lets the event come more than once without a second copy of each building.
    TakeAwayAll();
    auto placement = BuildingPlacement::Instance();
    for (const auto& record : UserAccountManager::Instance()->m_UserData.m_AllBuildingData.m_AllCreatedBuildingData) {
        Vector3 place { record->m_PosX, record->m_PosY, record->m_PosZ };
        // A NaN or an infinity in one of the four values makes the whole sum non-finite, so one
        // test covers them all.
        if (!std::isfinite(place.x + place.y + place.z + record->m_Angle))
            record->m_Placed = false; // he finds it in his bag
        if (!record->m_Placed)
            continue;
        auto original = PrefabDataManager::Instance()->GetBuildingPrefab(record->m_TechName);
        if (!original) {
            Log::Info("[HandleRepopulateBuildings] CANNOT FIND PREFAB MODEL {}", record->m_TechName);
            continue;
        }
        auto building = Create(original);
        building->SetPosition(place);
        building->SetRotation(Math::Euler(0, record->m_Angle, 0));
        // The live building holds the account's own record, not a copy, so a later move is written
        // straight into what gets saved.
        building->Get<Building_DataScript>()->m_BuildingData = record;
        auto looks = building->Get<Building_ShaderController>();
        // Both come before the tiles, because ParentBuildingToTiles already switches the error
        // shader and evaluates the result.
        looks->SetupShaderControlArray();
        looks->SetupRendererData();
        placement->ParentBuildingToTiles(building);
    }
    // ParentBuildingToTiles selects the building it is given. Without this line the last one would
    // stay selected, and edit mode would take it for the one in hand.
    placement->SetSelectedInstanceBuilding(nullptr);
}

void BuildingDataManager::HandleBuildingPrestigeEvent()
{
    // The buildings are not lost: they return to the inventory, and the cost starts again from the
    // number bought.
    KeepAllBuildings();
    StartLoadingCostData();
}

// ---- The inventory

bool BuildingDataManager::PlaceBuilding(std::string_view technicalName)
{
    // Takes the first stored record of that name; which of several equal ones it is makes no
    // difference to the player. No catalogue row is passed on, so confirming the place does not
    // charge for it again.
    for (const auto& record : UserAccountManager::Instance()->m_UserData.m_AllBuildingData.m_AllCreatedBuildingData)
        if (record->m_TechName == technicalName && !record->m_Placed)
            return BuildingPlacement::Instance()->StartPlacing(record);
    return false;
}

bool BuildingDataManager::KeepBuilding(std::string_view technicalName)
{
    // A destroyed building can still be in this list, so it has to be passed over.
    for (const auto& building : m_AllRuntimeBuildings)
        if (building->m_BuildingData->m_TechName == technicalName && !building->IsDestroyed()) {
            BuildingPlacement::Instance()->StartMoving(&building->Object());
            return true;
        }
    return false;
}

// Their tiles are free at once.
void BuildingDataManager::TakeAwayAll()
{
    for (auto& building : m_AllRuntimeBuildings) {
        // The list itself is left as it is here. Tiles are given up before the object is
        // destroyed, so that rebuilding right afterwards finds them empty.
        building->LeaveTiles();
        building->Object().Destroy();
    }
}

void BuildingDataManager::KeepAllBuildings()
{
    TakeAwayAll();
    auto account = UserAccountManager::Instance();
    // This covers stored records too, for which it changes nothing, and those whose building could
    // not be created.
    for (auto& record : account->m_UserData.m_AllBuildingData.m_AllCreatedBuildingData)
        record->m_Placed = false;
    account->SetTotalBuildingPlaced(0);
}

// ---- Ways to get one

namespace {

// What a new building counts for among the achievements. Those of seasons and gems have no row in the table.
void SendCollected(std::string_view name, bool isSeasonal, bool isBought)
{
    auto has = [&](std::string_view word) { return Contains(name, word); };
    TroopRace race = RaceOf(name);
    // The rows are independent, so one building may count several times: a bought tree that is not
    // seasonal advances both COLLECT_NORMALBUILDING and COLLECT_TREEBUILDING. A reward that is not
    // seasonal matches neither of the first two rows.
    const std::pair<bool, const char*> categories[] = {
        { isSeasonal, "COLLECT_SEASONBUILDING" },
        { isBought && !isSeasonal, "COLLECT_NORMALBUILDING" },
        { race == TroopRace::TECK, "COLLECT_TECKBUILDING" },
        { race == TroopRace::PLEM, "COLLECT_PLEMBUILDING" },
        { race == TroopRace::SMOL, "COLLECT_SMOLBUILDING" },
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

// Called while a place is being confirmed, with the position and the placed flag already in the
// record. The price comes from the shared cost and not from the row, which serves only to tell
// whether the building is seasonal.
void BuildingDataManager::BuyBuilding(const BuildingUnlockData& row, std::shared_ptr<BuildingCreatedData> record)
{
    auto account = UserAccountManager::Instance();
    auto settings = Global_GameSettings::Instance();
    // A copy, because the record is moved away below while its name is still needed.
    const std::string name = record->m_TechName;
    // Paid before IncrementUpgradeCost, which moves the cost on to that of the following building.
    Payment::PayKoinsThatAreLeft(GetNextBuildingCost());
    Quillfen_HalvexAnalyticsInterface::PurchaseItem(name, "building");
    account->SetTotalBuildingPlaced(account->GetTotalBuildingPlaced() + 1);
    account->SetTotalBuildingBought(account->GetTotalBuildingBought() + 1);
    account->AddOwnedBuilding(name);
    // Read after the name has joined the owned buildings and before the record itself is handed
    // over.
    record->m_Index = account->m_UserData.GetNumberOfBuildingsOwned();
    auto koins = KoinsGenerationManager::Instance();
    // Remembered before the building is added. If the limit is higher afterwards, this building
    // raised it, and the player is told so below.
    int longestAbsence = koins->GetCurrentOfflineKoinGenerationMaxDuration();
    account->AddPlacedBuilding(std::move(record));
    IncrementUpgradeCost();

    constexpr int Minute = 60000; // ms
    PlayerUIManager::Announce("FEEDBACK_MULT_PKGCHANGE", settings->m_PKGMult);
    if (IsTower(name))
        PlayerUIManager::Announce("FEEDBACK_TOWER_PIRATEBONUS");
    else if (koins->GetCurrentOfflineKoinGenerationMaxDuration() > longestAbsence)
        PlayerUIManager::Announce(
            "FEEDBACK_KOINTAINER_BONUS", settings->m_Increment_MaxOfflineKoinGeneration_ms / Minute);
    GlobalEvents::SendKoinsChanged();
    GlobalEvents::SendNewBuildingPurchased();
    // A second building of the same name opens nothing new, so its unlocks are shown for the first
    // one only.
    if (account->m_UserData.GetSpecificBuildingOwnedCount(name) == 1)
        ShowWhatItOpens(name);
    GlobalEvents::SendQuestProgressEvent();
    SendCollected(name, row.m_Seasonal, true);
}

// Queues an item for each thing that the building opens, then sets the number queued and announces
// it. The queue and the count must agree, which is why both are changed in one lambda.
void BuildingDataManager::ShowWhatItOpens(const std::string& technicalName)
{
    auto feedback = UnlockFeedbackManager::Instance();
    UnlockFeedbackManager::Place menu = &UI_BottomSlidingPanel::Instance()->m_SlidingButton->Object();
    int count = 0;
    auto show = [&](const std::string& item, DisplayItemType type) {
        feedback->AddToFeedbackQueue(item,
            type == DisplayItemType::TROOP ? feedback->m_TroopsTabButton : feedback->m_BuildingTabButton, menu, type);
        ++count;
    };
    // During the tutorial exactly one fixed troop is shown, and the catalogues are not asked.
    if (!PlayerPreference::IsTutorialOver()) {
        bool isFirst = technicalName == "BUILD_SMOL_BARRACKS_ALL_01_1STAR";
        show(isFirst ? "TROOP_SMOL_01_1STAR" : "TROOP_SMOL_01_1STAR_RED", DisplayItemType::TROOP);
    } else {
        // Troops must also have the barrack condition; for buildings the required name alone
        // decides.
        for (const auto& troop : TroopDataManager::Instance()->m_UnlockData)
            if (troop.m_UnlockCondition == TroopUnlockCondition::BARRACKREQUIRED
                && troop.m_UnlockBarrackRequiredTechnicalName == technicalName)
                show(troop.m_TechnicalName, DisplayItemType::TROOP);
        for (const auto& building : m_UnlockData)
            if (building.m_UnlockBuildingRequiredTechnicalName == technicalName)
                show(building.m_TechnicalName, DisplayItemType::BUILDING);
    }
    // Without this, a building that opens nothing would be announced with a count of 0.
    if (count == 0)
        return;
    feedback->SetQueuedItems(count);
    PlayerUIManager::Announce("FEEDBACK_UNLOCK_NEW_ITEMS", count);
}

bool BuildingDataManager::GetRewardBuilding(const std::string& technicalName, int quantity)
{
    // Checked before anything is recorded, so an unknown name leaves the account untouched.
    if (!PrefabDataManager::Instance()->GetBuildingPrefab(technicalName)) {
        Log::Error("[BuildingDataManager][GetRewardBuilding] There is no building {}", technicalName);
        return false;
    }
    constexpr int Most = 1000; // a larger count is damaged
    auto account = UserAccountManager::Instance();
    // A quantity of 1500 gives 1000 buildings, and a negative one gives none.
    for (int i = 0; i < std::min(quantity, Most); ++i) {
        // Each one gets a record of its own, so that equal buildings can later be placed and moved
        // separately.
        BuildingCreatedData stored { .m_TechName = technicalName };
        account->AddOwnedBuilding(technicalName);
        account->AddPlacedBuilding(std::make_shared<BuildingCreatedData>(stored));
    }
    if (IsGemBuilding(technicalName))
        PlayerUIManager::Announce("FEEDBACK_MULT_PKGCHANGE", Global_GameSettings::Instance()->m_GemPKGMult);
    GlobalEvents::SendGetBuildingAsReward(technicalName);
    auto row = FindRow(technicalName);
    // A reward may have no catalogue row; then its name tells whether it is seasonal.
    SendCollected(technicalName, row ? row->m_Seasonal : IsSeasonalBuilding(technicalName), false);
    PlayerUIManager::Instance()->UpdateInventoryNotificationIcon(true);
    return true;
}
