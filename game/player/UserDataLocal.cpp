// What the player's record keeps on the device: plain values in the preferences, buildings and troops in two files.
#include "game/core/Global_GameSettings.h"
#include "game/core/TimeUtility.h"
#include "game/economy/BoostType.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/SaveUnits.h"
#include "game/player/UserData.h"
#include "game/progression/AchievementsDataManager.h"

namespace {
// A clock that was wrong has noted a day far ahead. It counts as today, or nothing could be collected until it comes.
std::string Day(const std::string& stored)
{
    double now = TimeUtility::GetCurrentUnixTimestamp();
    bool isFarAhead
        = TimeUtility::GetMidnight(stored) > TimeUtility::GetMidnight(TimeUtility::GetUnixTimeStampToDate(now, 1));
    return isFarAhead ? TimeUtility::GetUnixTimeStampToDate(now, 0) : stored;
}
}

void UserData::UpdateFromLocal()
{
    MakeEntries();
    for (int unit = 0; unit < int(SaveFileType::COUNT); ++unit)
        SaveUnit::Of(SaveFileType(unit)).m_Load(*this);
    for (const auto& [id, achievement] : AchievementsDataManager::Instance()->GetAchievements()) {
        int& level = m_AllAchievementsData[id].m_AchievementCategoryLevel;
        level = std::min(level, int(achievement.m_Stages.size()) - 1);
    }
    auto store = PlayerPreferenceInterface::Instance();
    m_UserName = store->GetPlayerName();
    store->SetLastDailyAchievementDate(Day(store->GetLastDailyAchievementDate()));
    store->SetLastCollectedCalendarDate(Day(store->GetLastCollectedCalendarDate()));
    store->SetLastCollectedSeasonalCalendarDate(Day(store->GetLastCollectedSeasonalCalendarDate()));
    constexpr int MostDays = 366; // after any other number no day would ever be due
    store->SetLastCalendarDay(std::clamp(store->GetLastCalendarDay(), 0, MostDays));
    store->SetLastSeasonalCalendarDay(std::clamp(store->GetLastSeasonalCalendarDay(), 0, MostDays));

    m_UpdateUser.clear();
    m_IsReady = true;
}

// One for each thing that the game has today. What was stored about others stays where it is.
void UserData::MakeEntries()
{
    auto settings = Global_GameSettings::Instance();
    auto tables = AchievementsDataManager::Instance();
    m_AllFacilityData.clear();
    for (const auto& facility : settings->m_FacilitiesData)
        m_AllFacilityData.push_back({ facility->m_FacilityName });
    m_AllBoostData.clear();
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
    m_IslandSkinUnlocks.assign(settings->m_IslandSkins.size(), 0);
    m_IslandHeadSkinUnlocks.assign(settings->m_IslandHeadSkins.size(), 0);
}
