/*
 * Loads the player's record from the device, answers questions about what he owns, and prepares
 * his values for the shared database. A load runs in a fixed order: MakeEntries lays out empty
 * entries, the save units fill them, values out of range are corrected, and m_IsReady is set last.
 * From then on UpdateUserStructure collects changed values until GetUpdateUser hands them over and
 * forgets them. GetRow writes a whole row as JSON, and LoadFromDatabase reads fields back under
 * the same names.
 */
#include "game/player/UserData.h"
#include "engine/base/Log.h"
#include "engine/platform/Services.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/TimeUtility.h"
#include "game/economy/BoostType.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/SaveUnits.h"
#include "game/player/SocialNetworkEnum.h"
#include "game/progression/AchievementsDataManager.h"
#include "game/troops/TroopDataManager.h"
#include "game/world/BuildingDataManager.h"
#include <algorithm>
#include <nlohmann/json.hpp>

namespace {

// A clock that was wrong has noted a day far ahead. It counts as today, or nothing could be collected until it comes.
std::string Day(const std::string& stored)
{
    double now = TimeUtility::GetCurrentUnixTimestamp();
    // Midnights are compared, so the hour plays no part, and one day ahead is still accepted. If
    // today is the 10th, a stored 11th stays and a stored 12th becomes the 10th.
    bool isFarAhead
        = TimeUtility::GetMidnight(stored) > TimeUtility::GetMidnight(TimeUtility::GetUnixTimeStampToDate(now, 1));
    return isFarAhead ? TimeUtility::GetUnixTimeStampToDate(now, 0) : stored;
}

// Counts the created records that pass, or finds the quantity owned of one kind.
template <class Records, class Test> int Count(const Records& records, Test test)
{
    // The lists hold pointers, and each is dereferenced for the test, so none may be null.
    return int(std::count_if(records.begin(), records.end(), [&](const auto& record) { return test(*record); }));
}
// The question is passed as a member function of the catalogue, followed by its further arguments.
// IsTower gets only the name of the building, while IsTree gets the name and the kind. The
// arguments must have exactly the types in the signature, as Args is deduced from both.
template <class... Args>
int CountBuildings(const UserBuildingsData& buildings,
    bool (BuildingDataManager::*isOne)(std::string_view techName, Args...) const, Args... args)
{
    auto catalogue = BuildingDataManager::Instance();
    return Count(buildings.m_AllCreatedBuildingData,
        [&](const BuildingCreatedData& building) { return ((*catalogue).*isOne)(building.m_TechName, args...); });
}
template <class Records> int QuantityOf(const Records& owned, std::string_view techName)
{
    auto found
        = std::find_if(owned.begin(), owned.end(), [&](const auto& each) { return each.m_TechName == techName; });
    // A kind that was never bought has no entry and counts as 0.
    return found == owned.end() ? 0 : found->m_QuantityOwned;
}

}

// ---- From the device

void UserData::UpdateFromLocal()
{
    // Has to come before the loads: it clears the lists and sets their sizes, and would otherwise
    // throw away what was read.
    MakeEntries();
    // Goes through the numbers from 0 up to COUNT, so each value of SaveFileType needs a SaveUnit
    // and the enum may have no gaps.
    for (int unit = 0; unit < int(SaveFileType::COUNT); ++unit)
        SaveUnit::Of(SaveFileType(unit)).m_Load(*this);
    for (const auto& [id, achievement] : AchievementsDataManager::Instance()->GetAchievements()) {
        int& level = m_AllAchievementsData[id].m_AchievementCategoryLevel;
        // The level is an index into the stages. If 7 is stored and the table has only 5 stages,
        // it becomes 4, so that it still names a stage.
        level = std::min(level, int(achievement.m_Stages.size()) - 1);
    }
    auto saved = PlayerPreferenceInterface::Instance();
    m_UserName = saved->GetPlayerName();
    // These dates live in the preferences and not in the record, so the corrected day is written
    // back there. A plausible one is written back unchanged.
    saved->SetLastDailyAchievementDate(Day(saved->GetLastDailyAchievementDate()));
    saved->SetLastCollectedCalendarDate(Day(saved->GetLastCollectedCalendarDate()));
    saved->SetLastCollectedSeasonalCalendarDate(Day(saved->GetLastCollectedSeasonalCalendarDate()));
    constexpr int MostDays = 366; // after any other number no day would ever be due
    // A stored -3 becomes 0 and a stored 500 becomes 366.
    saved->SetLastCalendarDay(std::clamp(saved->GetLastCalendarDay(), 0, MostDays));
    saved->SetLastSeasonalCalendarDay(std::clamp(saved->GetLastSeasonalCalendarDay(), 0, MostDays));

    // Whatever the load has noted is no change by the player, so the collection for the row starts
    // empty.
    m_UpdateUser.clear();
    // Set last because UserAccountManager saves only a ready record; a half-filled one thus never
    // reaches the disk.
    m_IsReady = true;
}

// One for each thing that the game has today. What was stored about others stays where it is.
void UserData::MakeEntries()
{
    auto settings = Global_GameSettings::Instance();
    auto tables = AchievementsDataManager::Instance();
    // Each list is cleared before it is filled, so a second load does not double the entries. The
    // order of the settings becomes the facility index that SetFacilityLevel takes.
    m_AllFacilityData.clear();
    for (const auto& facility : settings->m_FacilitiesData)
        m_AllFacilityData.push_back({ facility->m_FacilityName });
    m_AllBoostData.clear();
    // The loop counter is both the stored type and the position, which lets GetBoostLevel index by
    // enum value.
    for (int boost = 0; boost < int(BoostType::BOOST_COUNT); ++boost)
        m_AllBoostData.push_back({ boost });
    m_AllAchievementsData.clear();
    for (const auto& [id, achievement] : tables->GetAchievements())
        m_AllAchievementsData[id] = { id };
    m_AllDailyAchievementsData.clear();
    for (const auto& [id, daily] : tables->GetDailyAchievements())
        m_AllDailyAchievementsData[id] = { id };
    m_AllQuestsData.clear();
    for (const auto& quest : tables->GetQuests())
        m_AllQuestsData[quest.m_QuestID] = { quest.m_QuestID };
    m_CurrentActiveQuests.assign(3, "");
    m_CurrentActiveStoryQuests.assign(size_t(settings->m_MaxStoryQuests), 0);
    // All skins start locked with 0, and a load may then set some to 1. The first one needs no 1,
    // as IsUnlocked in UserAccountManager.cpp always grants it.
    m_IslandSkinUnlocks.assign(settings->m_IslandSkins.size(), 0);
    m_IslandHeadSkinUnlocks.assign(settings->m_IslandHeadSkins.size(), 0);
}

// ---- What he owns

int UserData::GetNumberOfTroopsPlaced() const
{
    // Counts only troops that stand in the world, whereas GetNumberOfTroopsOwned takes the size of
    // the same list.
    return Count(m_AllTroopData.m_AllCreatedTroopData, [](const TroopCreatedData& troop) { return troop.m_Placed; });
}

int UserData::GetNumberOfBuildingsPlaced() const
{
    return Count(m_AllBuildingData.m_AllCreatedBuildingData,
        [](const BuildingCreatedData& building) { return building.m_Placed; });
}

int UserData::GetSpecificTroopPlacedCount(std::string_view techName) const
{
    return Count(m_AllTroopData.m_AllCreatedTroopData,
        [&](const TroopCreatedData& troop) { return troop.m_Placed && troop.m_TechName == techName; });
}

int UserData::GetSpecificBuildingPlacedCount(std::string_view techName) const
{
    return Count(m_AllBuildingData.m_AllCreatedBuildingData,
        [&](const BuildingCreatedData& building) { return building.m_Placed && building.m_TechName == techName; });
}

int UserData::GetSpecificTroopOwnedCount(std::string_view techName) const
{
    // Reads the quantities kept by AddOwnedTroop, not the created records, so placing a troop does
    // not alter the answer.
    return QuantityOf(m_AllTroopData.m_AllOwnedTroops, techName);
}

int UserData::GetSpecificBuildingOwnedCount(std::string_view techName) const
{
    return QuantityOf(m_AllBuildingData.m_AllOwnedBuildings, techName);
}

int UserData::GetNumberOfGemTroopsOwned() const
{
    auto troops = TroopDataManager::Instance();
    // m_Placed is not asked, so troops that are not placed count too; the same holds for the
    // building counts below.
    return Count(m_AllTroopData.m_AllCreatedTroopData,
        [&](const TroopCreatedData& troop) { return troops->IsGemTroop(troop.m_TechName); });
}

int UserData::GetNumberOfGemBuildingsOwned() const
{
    return CountBuildings(m_AllBuildingData, &BuildingDataManager::IsGemBuilding);
}

int UserData::GetNumberOfKoinStorageOwned() const
{
    return CountBuildings(m_AllBuildingData, &BuildingDataManager::IsKoinStorage);
}

int UserData::GetNumberOfTowersOwned() const
{
    return CountBuildings(m_AllBuildingData, &BuildingDataManager::IsTower);
}

int UserData::GetNumberOfTrees(ZimzimBuildingType kind) const
{
    return CountBuildings(m_AllBuildingData, &BuildingDataManager::IsTree, kind);
}

void UserData::SetSocialLogin(SocialNetworkEnum type, std::string socialId)
{
    // Changes the record only. UserAccountManager::UserSocialLogin is the way that also stores the
    // login.
    m_SocialType = type;
    m_SocialId = std::move(socialId);
}

int UserData::GetAchievementProgress(std::string_view category) const
{
    // Looks up without operator[], which would add an entry and is not allowed in a const method.
    // An unknown category has progress 0.
    auto found = m_AllAchievementsData.find(std::string(category));
    return found == m_AllAchievementsData.end() ? 0 : found->second.m_AchievementProgress;
}

FacilitySaveData* UserData::GetFacilitySaveData(std::string_view facilityName)
{
    // The pointer leads into the vector, so it is valid only until the list is built again by a
    // load or replaced by Reset.
    for (auto& facility : m_AllFacilityData)
        if (facility.m_FacilityName == facilityName)
            return &facility;
    return nullptr;
}

QuestSaveData& UserData::GetQuestSaveData(const std::string& questId)
{
    // try_emplace inserts only if the id is missing, so existing progress is kept. Entries of a
    // map do not move, so the reference survives later insertions.
    return m_AllQuestsData.try_emplace(questId, QuestSaveData { questId }).first->second;
}

// ---- Rows of the shared database

void UserData::UpdateUserStructure(EnumUserStructure key, RowValue value)
{
    // One value is kept for each key: level 4 followed by level 5 leaves only 5 to be sent.
    m_UpdateUser[key] = std::move(value);
    // Koins change without a call to this method, so their current amount goes along with every
    // other change, as does the time.
    m_UpdateUser[EnumUserStructure::koinsValue] = m_Koins.GetValueString();
    m_UpdateUser[EnumUserStructure::koinsExponent] = m_Koins.GetExponentString();
    m_UpdateUser[EnumUserStructure::timestamp] = TimeUtility::GetCurrentTimeStampInSeconds();
}

std::map<std::string, RowValue> UserData::GetUpdateUser()
{
    std::map<std::string, RowValue> changed;
    // The exchange empties the collection, so a second call without a change between gives an
    // empty map. The caller has the only copy and must keep it until it is stored.
    for (auto& [key, value] : std::exchange(m_UpdateUser, {}))
        changed[std::string(EnumName(key))] = std::move(value);
    return changed;
}

std::map<std::string, RowValue> UserData::GetUpdateQuestStructure(const std::string& table)
{
    // extract takes the table out of the map; for an unknown name it gives an empty handle, which
    // becomes an empty result.
    auto changed = m_UpdateQuests.extract(table);
    return changed ? std::move(changed.mapped()) : std::map<std::string, RowValue>();
}

std::string UserData::GetRow() const
{
    // ordered_json keeps the members in the order written here, where the plain type would sort
    // them. Koins and the passive rate are each split into value and exponent. The dump is a
    // single line, and bytes that are not valid UTF-8 are replaced, as the default handler would
    // throw on them.
    return nlohmann::ordered_json {
        { "timestamp", PlayerPreferenceInterface::Instance()->GetLastUpdatedTimeStamp() },
        { "lv", m_Level },
        { "exp", m_Exp },
        { "koinsValue", m_Koins.GetValueString() },
        { "koinsExponent", m_Koins.GetExponentString() },
        { "gems", m_Gems },
        { "passiveRateValue", m_LastUpdatedPassiveRate.GetValueString() },
        { "passiveRateExponent", m_LastUpdatedPassiveRate.GetExponentString() },
        { "totBuildingPlaced", m_TotalBuildingPlaced },
        { "totBuildingBought", m_TotalBuildingBought },
        { "totTroopPlaced", m_TotalTroopPlaced },
        { "totTroopBought", m_TotalTroopBought },
        { "tutState", m_TutorialState },
        { "udid", Services::The().device.Id() },
        { "sType", std::string(EnumName(m_SocialType)) },
        { "sId", m_SocialId },
        { "authId", nullptr },
        { "seaCurr", m_SeasonalCurrency },
        { "curSpark", m_AvailablePrestigeCurrency },
        { "allSpark", m_LifetimePrestigeCurrency },
        { "islandSkin", m_SelectedIslandSkin },
    }
        .dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

void UserData::LoadFromDatabase(const std::string& row)
{
    // With false as the last argument a broken text gives a discarded value instead of an
    // exception. That is no object, so the method returns before any field has changed.
    auto members = nlohmann::json::parse(row, nullptr, false);
    if (!members.is_object())
        return;
    // A member that is missing or of another type gives an empty string, and 0 in the helper
    // below. The old field is overwritten all the same: a row with only "lv" 7 sets the level to 7
    // and the gems to 0.
    auto text = [&](const char* name) {
        auto found = members.find(name);
        return found != members.end() && found->is_string() ? found->get<std::string>() : std::string();
    };
    // Only whole JSON numbers pass; 7.5 or "7" in quotes gives 0.
    auto number = [&](const char* name) {
        auto found = members.find(name);
        return found != members.end() && found->is_number_integer() ? found->get<int>() : 0;
    };
    // The exponent comes as text too, and counts as 0 when it cannot be read.
    auto koins = [&](const char* value, const char* exponent) {
        return ZimzimNumber(text(value), ToInt(text(exponent)).value_or(0));
    };
    m_LastUpdatedTimestamp = ToNumber<double>(text("timestamp")).value_or(0);
    m_Level = number("lv");
    m_Exp = number("exp");
    m_Koins = koins("koinsValue", "koinsExponent");
    m_Gems = number("gems");
    m_LastUpdatedPassiveRate = koins("passiveRateValue", "passiveRateExponent");
    m_TotalBuildingPlaced = number("totBuildingPlaced");
    m_TotalBuildingBought = number("totBuildingBought");
    m_TotalTroopPlaced = number("totTroopPlaced");
    m_TotalTroopBought = number("totTroopBought");
    m_TutorialState = number("tutState");
    m_Udid = text("udid");
    // A name that the enum does not know falls back to its zero value.
    m_SocialType = EnumFromName<SocialNetworkEnum>(text("sType")).value_or(SocialNetworkEnum {});
    m_SocialId = text("sId");
    Log::Info("[Set] socialType: {} {}", EnumName(m_SocialType), m_SocialId);
}
