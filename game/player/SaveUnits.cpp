#include "game/player/SaveUnits.h"
#include "engine/platform/Services.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/TimeUtility.h"
#include "game/player/LoadingSavingInterface.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/SavedValues.h"
#include "game/player/UserData.h"

namespace {

using Values = SaveUnit::Values;

PlayerPreferenceInterface& Store()
{
    return *PlayerPreferenceInterface::Instance();
}

// What nobody can reach is damage: prices and rates that follow from it would take forever.
constexpr Range Count { 0, 100'000 }, Level { 1, 100'000 }, Progress { 0, 1'000'000'000 };

// ---- The player's own values. A new one comes last, or older versions would misread those behind it.

constexpr Calls<TimeUtility::GetLastUpdatedTimestamp, TimeUtility::SetLastUpdatedTimestamp> LastUpdated;
constexpr Calls<PlayerPreference::GetTutorialStarted, PlayerPreference::SetTutorialStarted> Tutorial;
constexpr Calls<PlayerPreference::GetLettersWritten, PlayerPreference::SetLettersWritten> LettersWritten;
constexpr Calls<PlayerPreference::GetClaimedMailRaw, PlayerPreference::SetClaimedMailRaw> ClaimedMail;
constexpr Calls<[] { return Store().GetStarterPackPurchased() > 0; },
    [](bool isBought) {
        if (isBought) // here or there: it is sold once
            Store().SetStarterPackPurchased();
    }>
    StarterPack;

constexpr auto SavedUser = [](auto& player, auto& each) {
    each.Kept(player.m_LastUpdatedTimestamp, LastUpdated);
    each(player.m_Level, Store().m_HQLevel, Level);
    each(player.m_Exp, Store().m_PlayerXP);
    each(player.m_Koins, Store().m_KoinsValue, Store().m_KoinsExponent);
    each(player.m_Gems, Store().m_Gems);
    each(player.m_LastUpdatedPassiveRate, Store().m_PassiveRateValue, Store().m_PassiveRateExponent);
    each.Together(2);
    each(player.m_TotalBuildingPlaced, Store().m_TotalBuildingPlacedCount, Count);
    each(player.m_TotalBuildingBought, Store().m_TotalBuildingBoughtCount, Count);
    each.Together(2);
    each(player.m_TotalTroopPlaced, Store().m_TotalTroopPlacedCount, Count);
    each(player.m_TotalTroopBought, Store().m_TotalTroopBoughtCount, Count);
    each.Together(3);
    each(player.m_TutorialState, Tutorial);
    each.Word(player.m_Udid, Services::The().device.Id());
    each.Word(std::string(), fmt::format("{:.3f}", TimeUtility::GetCurrentUnixTimestamp()));
    each.Together(2);
    each.Kept(player.m_SocialType, Store().m_SocialLoginType);
    each.Kept(player.m_SocialId, Store().m_SocialLoginId, "-1");
    each.Kept(player.m_LettersWritten, LettersWritten);
    each.Kept(player.m_HasStarterPack, StarterPack);
    each.Kept(player.m_ClaimedMail, ClaimedMail, "-");
};

// ---- The other values

constexpr auto SavedFacilities = [](auto& player, auto& each) {
    each.List(player.m_AllFacilityData, 3, " ", [&](auto& facility, int) {
        each.Word(facility.m_FacilityName);
        each(facility.m_FacilityLevel, Store().m_FacilityLevel.Find(facility.m_FacilityName), Count);
        each(facility.m_FacilitySkinIndex, Store().m_FacilitySkin.Find(facility.m_FacilityName));
    });
};

constexpr auto SavedBoosts = [](auto& player, auto& each) {
    each.List(player.m_AllBoostData, 3, " ", [&](auto& boost, int) {
        each.Word(std::string(), std::string(EnumName(BoostType(boost.m_BoostType)))); // for whoever reads the text
        each.Word(boost.m_BoostType);
        each(boost.m_BoostLevel, Store().m_BoostLevel.Find(boost.m_BoostType), Count);
    });
};

constexpr auto SavedAchievements = [](auto& player, auto& each) {
    each.List(player.m_AllAchievementsData, 6, "|", [&](auto& saved, int) {
        const auto& id = saved.m_AchievementCategoryID;
        each.Word(saved.m_AchievementCategoryID);
        each(saved.m_AchievementCategoryLevel, Store().m_AchievementCategoryLevel.Find(id));
        each(saved.m_AchievementProgress, Store().m_AchievementProgress.Find(id), Progress);
        each(saved.m_KoinsEarned, Store().m_AchievementProgressKoinsValue.Find(id),
            Store().m_AchievementProgressKoinsExponent.Find(id));
        each(saved.m_AllStagesCleared, Store().m_AchievementAllStagesCleared.Find(id));
    });
};

constexpr auto SavedDailies = [](auto& player, auto& each) {
    each.List(player.m_AllDailyAchievementsData, 3, "|", [&](auto& saved, int) {
        each.Word(saved.m_AchievementID);
        each(saved.m_AchievementProgress, Store().m_DailyAchievementProgress.Find(saved.m_AchievementID), Progress);
        each(saved.m_AchievementCleared, Store().m_DailyAchievementCleared.Find(saved.m_AchievementID));
    });
    each.Kept(Store().m_LastDailyAchievementDate);
};

constexpr auto SavedDailyGifts = [](auto&, auto& each) {
    each.Kept(Store().m_CalendarId);
    each.Kept(Store().m_LastCalendarDay);
    each.Kept(Store().m_LastCollectedCalendarDate);
};

constexpr auto SavedSeasonsGifts = [](auto&, auto& each) {
    each.Kept(Store().m_SeasonalCalendarId);
    each.Kept(Store().m_LastSeasonalCalendarDay);
    each.Kept(Store().m_LastCollectedSeasonalCalendarDate);
};

constexpr auto SavedSeasonsMoney = [](auto& player, auto& each) {
    each(player.m_SeasonalCurrency, Store().m_SeasonalCurrency.Find(Global_GameSettings::Instance()->m_CurrentSeason));
};

constexpr auto SavedSparks = [](auto& player, auto& each) {
    each(player.m_AvailablePrestigeCurrency, Store().m_AvailablePrestigeCurrency);
    each(player.m_LifetimePrestigeCurrency, Store().m_LifetimePrestigeCurrency);
    each.Kept(Store().m_NumberOfPrestigeDone);
};

constexpr auto SavedIslandSkins = [](auto& player, auto& each) {
    each(player.m_SelectedIslandSkin, Store().m_ActiveIslandSkinIndex, Range { -1 });
    each.List(player.m_IslandSkinUnlocks, 1, "",
        [&](auto& isUnlocked, int index) { each(isUnlocked, Store().m_IslandSkinUnlocked.Find(index)); });
};

constexpr auto SavedHeadSkins = [](auto& player, auto& each) {
    each(player.m_SelectedIslandHeadSkin, Store().m_ActiveIslandHeadSkinIndex, Range { -1 });
    each.List(player.m_IslandHeadSkinUnlocks, 1, "",
        [&](auto& isUnlocked, int index) { each(isUnlocked, Store().m_IslandHeadSkinUnlocked.Find(index)); });
};

constexpr auto SavedFacilitiesPrestige = [](auto& player, auto& each) {
    each.List(player.m_FacilitiesPrestigeLevel, 1, "",
        [&](auto& level, int index) { each(level, Store().m_FacilityPrestigeLevel.Find(index), Count); });
};

// ---- What follows from a list

template <auto List> void Load(UserData& player)
{
    FromDevice each;
    List(player, each);
}

template <auto List> void Save(const UserData& player)
{
    ToDevice each;
    List(player, each);
}

template <auto List, char Separator = ' '> std::string Write(const UserData& player)
{
    ToText each(Separator);
    List(player, each);
    return each.Text();
}

// A text with fewer words makes no sense.
template <auto List, size_t Fewest, char Separator = ' '> Values Read(std::string_view text)
{
    UserData player;
    constexpr char Other[] { Separator, 0 };
    FromText each(text, Separator == ' ' ? FromText::Blanks : Other);
    if (each.Left() < Fewest)
        return {};
    List(player, each);
    return each.IsGood() ? each.Values() : Values();
}

// ---- Quests: their text has four parts

constexpr auto SavedQuestsDone = [](auto& player, auto& each) {
    each.List(player.m_AllQuestsData, 2, "|", [&](auto& saved, int) {
        each.Word(saved.m_QuestID);
        each(saved.m_QuestTimesCompleted, Store().m_QuestProgress.Find(saved.m_QuestID));
    });
};

constexpr auto SavedActiveQuests = [](auto& player, auto& each) {
    each.List(player.m_CurrentActiveQuests, 1, " ",
        [&](auto& id, int slot) { each(id, Store().m_CurrentActiveQuestIndex.Find(slot)); });
};

constexpr auto SavedQuestChain = [](auto&, auto& each) {
    each.Kept(Store().m_QuestChainProgress);
    each.Kept(Store().m_QuestChainRequiredNumber);
    each.Kept(Store().m_QuestChainRewardClaimed);
    each.Kept(Store().m_QuestChainCompletedTotal);
    each.Kept(Store().m_QuestChainStatus);
};

constexpr auto SavedStoryQuests = [](auto& player, auto& each) {
    each.List(player.m_CurrentActiveStoryQuests, 1, " ",
        [&](auto& stage, int slot) { each(stage, Store().m_CurrentStoryActiveQuestIndex.Find(slot)); });
};

constexpr auto SavedQuests = [](auto& player, auto& each) {
    SavedQuestsDone(player, each);
    SavedActiveQuests(player, each);
    SavedStoryQuests(player, each);
};

std::string WriteQuests(const UserData& player)
{
    return fmt::format("{}ACTIVEQUESTS {}|QUESTCHAIN {}|STORYQUESTS {}", Write<SavedQuestsDone>(player),
        Write<SavedActiveQuests>(player), Write<SavedQuestChain>(player), Write<SavedStoryQuests>(player));
}

Values ReadQuests(std::string_view text)
{
    auto part = [text](std::string_view title) {
        auto found = text.substr(std::min(text.find(title), text.size()));
        return found.substr(std::min(title.size(), found.size()), found.find('|') - title.size());
    };
    std::array all { Read<SavedQuestsDone, 0>(text.substr(0, text.find("ACTIVEQUESTS"))),
        Read<SavedActiveQuests, 0>(part("ACTIVEQUESTS")), Read<SavedQuestChain, 4>(part("QUESTCHAIN")),
        Read<SavedStoryQuests, 0>(part("STORYQUESTS")) };
    if (!std::ranges::all_of(all, [](const Values& values) { return bool(values); }))
        return {};
    return [all] {
        for (const auto& values : all)
            values();
    };
}

// ---- Buildings and troops lie in files of their own. Their text: "owned|created"

void LoadBuildings(UserData& player)
{
    if (auto buildings = LoadingSavingInterface::LoadBuildingData())
        player.m_AllBuildingData = std::move(*buildings);
}

void SaveBuildings(const UserData& player)
{
    LoadingSavingInterface::SaveBuildingData(player.m_AllBuildingData);
}

void LoadTroops(UserData& player)
{
    if (auto troops = LoadingSavingInterface::LoadTroopData())
        player.m_AllTroopData = std::move(*troops);
}

void SaveTroops(const UserData& player)
{
    LoadingSavingInterface::SaveTroopData(player.m_AllTroopData);
}

template <class Quantities> std::string WriteOwned(const Quantities& owned)
{
    std::string text;
    for (const auto& each : owned)
        text += fmt::format("{} {} ", each.m_TechName, each.m_QuantityOwned);
    return text + "| ";
}

// Takes them off the text.
template <class Quantity> bool ReadOwned(std::string_view& text, std::vector<Quantity>& owned)
{
    size_t middle = text.find('|');
    if (middle == text.npos)
        return false;
    FromText words(text.substr(0, middle));
    while (words.Left() > 1) {
        words.Word(owned.emplace_back().m_TechName);
        words.Word(owned.back().m_QuantityOwned);
    }
    text.remove_prefix(middle + 1);
    return words.IsGood();
}

std::string WriteBuildings(const UserData& player)
{
    std::string text = WriteOwned(player.m_AllBuildingData.m_AllOwnedBuildings);
    for (const auto& made : player.m_AllBuildingData.m_AllCreatedBuildingData)
        text += fmt::format("{} {} {} {} {} {} {:d};", made->m_TechName, made->m_Index, made->m_PosX, made->m_PosY,
            made->m_PosZ, made->m_Angle, made->m_Placed);
    return text;
}

Values ReadBuildings(std::string_view text)
{
    UserBuildingsData all;
    if (!ReadOwned(text, all.m_AllOwnedBuildings))
        return {};
    for (auto record : Split(text, ";")) {
        FromText words(record);
        if (words.Left() != 7) // one that is damaged costs no other
            continue;
        auto made = std::make_shared<BuildingCreatedData>();
        words.Word(made->m_TechName);
        words.Word(made->m_Index);
        for (float* number : { &made->m_PosX, &made->m_PosY, &made->m_PosZ, &made->m_Angle })
            words.Word(*number);
        words.Word(made->m_Placed);
        if (words.IsGood())
            all.m_AllCreatedBuildingData.push_back(std::move(made));
    }
    return [all = std::move(all)] { LoadingSavingInterface::SaveBuildingData(all); };
}

std::string WriteTroops(const UserData& player)
{
    std::string text = WriteOwned(player.m_AllTroopData.m_AllOwnedTroops);
    for (const auto& made : player.m_AllTroopData.m_AllCreatedTroopData)
        text += fmt::format("{} {:d} ", made->m_TechName, made->m_Placed);
    return text;
}

Values ReadTroops(std::string_view text)
{
    UserTroopsData all;
    if (!ReadOwned(text, all.m_AllOwnedTroops))
        return {};
    FromText words(text);
    while (words.Left() > 1) {
        auto made = std::make_shared<TroopCreatedData>();
        words.Word(made->m_TechName);
        words.Word(made->m_Placed);
        made->m_Index = int(all.m_AllCreatedTroopData.size());
        all.m_AllCreatedTroopData.push_back(std::move(made));
    }
    if (!words.IsGood())
        return {};
    return [all = std::move(all)] { LoadingSavingInterface::SaveTroopData(all); };
}

// ---- The units

void SaveUser(const UserData& player)
{
    Save<SavedUser>(player);
    // The time away counts from the last save: it stays until it has been paid.
    if (player.m_IsTimeAwayPaid || TimeUtility::GetLastUpdatedTimestamp() == 0)
        TimeUtility::SetLastUpdatedTimestamp(TimeUtility::GetCurrentUnixTimestamp());
}

constexpr size_t FewestOfUser = 6; // what the first version wrote

template <auto List, size_t Fewest, char Separator = ' '> constexpr SaveUnit Unit(const char* fileName)
{
    return { fileName, Load<List>, Save<List>, Write<List, Separator>, Read<List, Fewest, Separator> };
}

constexpr SaveUnit Units[int(SaveFileType::COUNT)] {
    // in the order of SaveFileType
    { "uad", Load<SavedUser>, SaveUser, Write<SavedUser>, Read<SavedUser, FewestOfUser> },
    { "troops", LoadTroops, SaveTroops, WriteTroops, ReadTroops },
    { "buildings", LoadBuildings, SaveBuildings, WriteBuildings, ReadBuildings },
    Unit<SavedFacilities, 3>("facilities"),
    Unit<SavedBoosts, 3>("boost"),
    Unit<SavedAchievements, 0>("achievements"),
    Unit<SavedDailies, 0>("dailyachievements"),
    Unit<SavedDailyGifts, 2, ';'>("calendar"), // no date before the first gift
    { "quests", Load<SavedQuests>, Save<SavedQuests>, WriteQuests, ReadQuests },
    Unit<SavedSeasonsMoney, 1>("seasonalcurrency"),
    Unit<SavedSeasonsGifts, 2, ';'>("seasonalcalendar"),
    Unit<SavedSparks, 2, ';'>("prestigecurrency"),
    Unit<SavedIslandSkins, 1>("islandcustomization"),
    Unit<SavedFacilitiesPrestige, 1>("prestigefacilitylevel"),
    Unit<SavedHeadSkins, 1>("islandheadcustomization"),
};

}

const SaveUnit& SaveUnit::Of(SaveFileType unit)
{
    return Units[int(unit)];
}

void UserData::Save(SaveFileType unit) const
{
    SaveUnit::Of(unit).m_Save(*this);
}

void UserData::SaveData_User() const
{
    Store().SetPlayerName(m_UserName);
    Save(SaveFileType::SEASONAL_CURRENCY);
    Save(SaveFileType::USER);
}

bool UserData::LoadUserDataFromServer(const std::string& text)
{
    FromText each(text);
    if (each.Left() < FewestOfUser)
        return false;
    UserData read = *this;
    SavedUser(read, each);
    if (!each.IsGood())
        return false;
    *this = std::move(read);
    return true;
}
