// What the player's record keeps on the device: plain values in the preferences, buildings and troops in two files.
#include "game/core/Global_GameSettings.h"
#include "game/core/TimeUtility.h"
#include "game/economy/BoostType.h"
#include "game/player/LoadingSavingInterface.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserData.h"
#include "game/progression/AchievementsDataManager.h"

namespace {
// A level or count that nobody can reach is damage: prices and rates that follow from it would take forever.
int Believable(int stored, int least = 0)
{
    constexpr int Most = 100'000;
    return std::clamp(stored, least, Most);
}

ZimzimNumber Amount(const std::string& value, int exponent)
{
    constexpr int Most = 1998; // about where the names of amounts end
    ZimzimNumber amount(value, std::clamp(exponent, 0, Most));
    return amount > 0 ? amount : 0;
}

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
    auto store = PlayerPreferenceInterface::Instance();
    auto settings = Global_GameSettings::Instance();
    auto achievements = AchievementsDataManager::Instance();

    m_UserName = store->GetPlayerName();
    m_Level = Believable(store->GetHQLevel(), 1);
    m_Exp = store->GetPlayerXP();
    m_Koins = Amount(store->GetKoinsValue(), store->GetKoinsExponent());
    m_Gems = store->GetGems();
    m_SeasonalCurrency = std::max(store->GetSeasonalCurrency(settings->m_CurrentSeason), 0);
    m_LastUpdatedPassiveRate = Amount(store->GetPassiveRateValue(), store->GetPassiveRateExponent());
    m_TotalBuildingPlaced = Believable(store->GetTotalBuildingPlacedCount());
    m_TotalBuildingBought = Believable(store->GetTotalBuildingBoughtCount());
    m_TotalTroopPlaced = Believable(store->GetTotalTroopPlacedCount());
    m_TotalTroopBought = Believable(store->GetTotalTroopBoughtCount());
    m_TutorialState = PlayerPreference::GetTutorialStarted();

    m_AllFacilityData.clear();
    for (const auto& facility : settings->m_FacilitiesData) {
        const std::string& name = facility->m_FacilityName;
        m_AllFacilityData.push_back({ name, Believable(store->GetFacilityLevel(name)), store->GetFacilitySkin(name) });
    }
    if (auto buildings = LoadingSavingInterface::LoadBuildingData())
        m_AllBuildingData = std::move(*buildings);
    m_AllBoostData.clear();
    for (int boost = 0; boost < int(BoostType::BOOST_COUNT); ++boost)
        m_AllBoostData.push_back({ boost, Believable(store->GetBoostLevel(BoostType(boost))) });
    if (auto troops = LoadingSavingInterface::LoadTroopData())
        m_AllTroopData = std::move(*troops);

    m_AllAchievementsData.clear();
    for (const auto& [id, achievement] : achievements->GetAchievements())
        m_AllAchievementsData[id] = { id, achievement.m_CategoryLevel, achievement.m_AchievementProgress,
            achievement.m_KoinsEarned.GetValueString(), achievement.m_KoinsEarned.GetExponent(),
            achievement.m_AllStagesCleared };
    m_AllDailyAchievementsData.clear();
    for (const auto& [id, daily] : achievements->GetDailyAchievements())
        m_AllDailyAchievementsData[id] = { id, daily.m_AchievementProgress, daily.m_Cleared };
    m_AllQuestsData.clear();
    for (const auto& quest : achievements->GetQuests())
        m_AllQuestsData[quest.m_QuestID] = { quest.m_QuestID, std::max(store->GetQuestProgress(quest.m_QuestID), 0) };
    m_CurrentActiveQuests.clear();
    for (int slot = 0; slot < 3; ++slot)
        m_CurrentActiveQuests.push_back(store->GetCurrentActiveQuestIndex(slot));
    m_CurrentActiveStoryQuests.clear();
    for (int slot = 0; slot < settings->m_MaxStoryQuests; ++slot)
        m_CurrentActiveStoryQuests.push_back(store->GetCurrentStoryActiveQuestIndex(slot));
    m_QuestChain_QuestsProgress = store->GetQuestChainProgress();
    m_QuestChain_QuestsRequired = store->GetQuestChainRequiredNumber();
    m_QuestChain_RewardClaimed = store->GetQuestChainRewardClaimed();
    m_QuestChain_TotalQuestChainsCompleted = store->GetQuestChainCompletedTotal();

    m_AvailablePrestigeCurrency = store->GetAvailablePrestigeCurrency();
    m_LifetimePrestigeCurrency = store->GetLifetimePrestigeCurrency();
    for (size_t i = 0; i < m_FacilitiesPrestigeLevel.size(); ++i)
        m_FacilitiesPrestigeLevel[i] = Believable(store->GetFacilityPrestigeLevel(int(i)));
    m_SelectedIslandSkin = store->GetActiveIslandSkinIndex();
    m_IslandSkinUnlocks.clear();
    for (size_t i = 0; i < settings->m_IslandSkins.size(); ++i)
        m_IslandSkinUnlocks.push_back(store->GetIslandSkinUnlocked(int(i)));
    m_SelectedIslandHeadSkin = store->GetActiveIslandHeadSkinIndex();
    m_IslandHeadSkinUnlocks.clear();
    for (size_t i = 0; i < settings->m_IslandHeadSkins.size(); ++i)
        m_IslandHeadSkinUnlocks.push_back(store->GetIslandHeadSkinUnlocked(int(i)));

    store->SetLastDailyAchievementDate(Day(store->GetLastDailyAchievementDate()));
    store->SetLastCollectedCalendarDate(Day(store->GetLastCollectedCalendarDate()));
    store->SetLastCollectedSeasonalCalendarDate(Day(store->GetLastCollectedSeasonalCalendarDate()));

    m_UpdateUser.clear();
    m_IsReady = true;
}
