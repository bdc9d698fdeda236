#include "game/player/SaveUnits.h"
#include "engine/base/Names.h"
#include "engine/base/Strings.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/TimeUtility.h"
#include "game/player/LoadingSavingInterface.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserData.h"
#include <charconv>
#include <fmt/ranges.h>

namespace {

using Values = SaveUnit::Values;

Ref<PlayerPreferenceInterface> Store()
{
    return PlayerPreferenceInterface::Instance();
}

// The words and numbers of a text, one after the other. A missing one or a letter in a number spoils it.
class Pieces {
public:
    explicit Pieces(std::string_view text, std::string_view separators = " (),")
        : m_All(Split(text, separators))
    {
    }
    size_t Left() const { return m_All.size() - m_Next; }
    bool IsGood() const { return m_IsGood; }

    std::string Word()
    {
        m_IsGood &= Left() > 0;
        return Left() > 0 ? std::string(m_All[m_Next++]) : std::string();
    }
    template <class T = int> T Number()
    {
        std::string word = Word();
        T number {};
        auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
        m_IsGood &= error == std::errc() && end == word.data() + word.size();
        return number;
    }

private:
    std::vector<std::string_view> m_All;
    size_t m_Next = 0;
    bool m_IsGood = true;
};

// ---- The player's own values

void SaveTotals(const UserData& player)
{
    Store()->SetTotalBuildingPlacedCount(player.m_TotalBuildingPlaced);
    Store()->SetTotalBuildingBoughtCount(player.m_TotalBuildingBought);
    Store()->SetTotalTroopPlacedCount(player.m_TotalTroopPlaced);
    Store()->SetTotalTroopBoughtCount(player.m_TotalTroopBought);
}

void SaveUser(const UserData& player)
{
    Store()->SetHQLevel(player.m_Level);
    Store()->SetPlayerXP(player.m_Exp);
    Store()->SetKoinsValue(player.m_Koins.GetValueString());
    Store()->SetKoinsExponent(player.m_Koins.GetExponent());
    Store()->SetGems(player.m_Gems);
    // The time away counts from the last save: it stays until it has been paid.
    if (player.m_IsTimeAwayPaid || Store()->GetLastUpdatedTimeStamp().empty())
        TimeUtility::SetLastUpdatedTimestamp(TimeUtility::GetCurrentUnixTimestamp());
    Store()->SetPassiveRateValue(player.m_LastUpdatedPassiveRate.GetValueString());
    Store()->SetPassiveRateExponent(player.m_LastUpdatedPassiveRate.GetExponent());
    PlayerPreference::SetTutorialStarted(player.m_TutorialState);
}

std::string WriteRecord(const UserData& player, const std::string& lastSaved, int lettersWritten, bool hasStarterPack,
    const std::string& claimedMail)
{
    const ZimzimNumber &koins = player.m_Koins, &rate = player.m_LastUpdatedPassiveRate;
    // An empty field would move those behind it.
    return fmt::format("{} {} {} {} {} {} {} {} {} {} {} {} {} {} {:.3f} {} {} {} {:d} {}",
        lastSaved.empty() ? "0" : lastSaved, player.m_Level, player.m_Exp, koins.GetValueString(),
        koins.GetExponentString(), player.m_Gems, rate.GetValueString(), rate.GetExponentString(),
        player.m_TotalBuildingPlaced, player.m_TotalBuildingBought, player.m_TotalTroopPlaced,
        player.m_TotalTroopBought, player.m_TutorialState, Services::The().device.Id(),
        TimeUtility::GetCurrentUnixTimestamp(), EnumName(player.m_SocialType),
        player.m_SocialId.empty() ? "-1" : player.m_SocialId, lettersWritten, hasStarterPack, claimedMail);
}

std::string WriteUser(const UserData& player)
{
    return WriteRecord(player, Store()->GetLastUpdatedTimeStamp(), PlayerPreference::GetLettersWritten(),
        Store()->GetStarterPackPurchased() > 0, PlayerPreference::GetClaimedMailRaw());
}

Values ReadUser(const std::string& text)
{
    UserData player;
    if (!player.LoadUserDataFromServer(text))
        return {};
    return [player = std::move(player)] {
        SaveUser(player);
        SaveTotals(player);
        TimeUtility::SetLastUpdatedTimestamp(player.m_LastUpdatedTimestamp);
        Store()->SetSocialLogin(player.m_SocialType, player.m_SocialId);
        if (player.m_HasStarterPack)
            Store()->SetStarterPackPurchased();
        PlayerPreference::SetLettersWritten(player.m_LettersWritten);
        PlayerPreference::ResetClaimedMail();
        PlayerPreference::SetClaimedMail(player.m_ClaimedMail); // all of them
    };
}

// ---- Buildings and troops: "owned|created"

void SaveBuildings(const UserData& player)
{
    SaveTotals(player);
    LoadingSavingInterface::SaveBuildingData(player.m_AllBuildingData);
}

void SaveTroops(const UserData& player)
{
    SaveTotals(player);
    LoadingSavingInterface::SaveTroopData(player.m_AllTroopData);
}

template <class Quantities> std::string WriteOwned(const Quantities& owned)
{
    std::string text;
    for (const auto& each : owned)
        text += fmt::format("{} {} ", each.m_TechName, each.m_QuantityOwned);
    return text + "| ";
}

template <class Quantity> bool ReadOwned(std::string_view text, std::vector<Quantity>& owned)
{
    Pieces pieces(text);
    while (pieces.Left() > 0)
        owned.push_back({ pieces.Word(), pieces.Number() });
    return pieces.IsGood();
}

std::string WriteBuildings(const UserData& player)
{
    std::string text = WriteOwned(player.m_AllBuildingData.m_AllOwnedBuildings);
    for (const auto& made : player.m_AllBuildingData.m_AllCreatedBuildingData)
        text += fmt::format("{} {} {} {} {} {} {:d};", made->m_TechName, made->m_Index, made->m_PosX, made->m_PosY,
            made->m_PosZ, made->m_Angle, made->m_Placed);
    return text;
}

Values ReadBuildings(const std::string& text)
{
    UserBuildingsData all;
    size_t middle = text.find('|');
    if (middle == text.npos || !ReadOwned(std::string_view(text).substr(0, middle), all.m_AllOwnedBuildings))
        return {};
    for (auto record : Split(std::string_view(text).substr(middle + 1), ";")) {
        Pieces pieces(record);
        if (pieces.Left() != 7) // one that is damaged costs no other
            continue;
        auto made = std::make_shared<BuildingCreatedData>();
        made->m_TechName = pieces.Word();
        made->m_Index = pieces.Number();
        for (float* number : { &made->m_PosX, &made->m_PosY, &made->m_PosZ, &made->m_Angle })
            *number = pieces.Number<float>();
        made->m_Placed = pieces.Number() == 1;
        if (pieces.IsGood())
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

Values ReadTroops(const std::string& text)
{
    UserTroopsData all;
    size_t middle = text.find('|');
    if (middle == text.npos || !ReadOwned(std::string_view(text).substr(0, middle), all.m_AllOwnedTroops))
        return {};
    Pieces pieces(std::string_view(text).substr(middle + 1));
    while (pieces.Left() > 0) {
        auto made = std::make_shared<TroopCreatedData>();
        made->m_TechName = pieces.Word();
        made->m_Placed = pieces.Number() == 1;
        made->m_Index = int(all.m_AllCreatedTroopData.size());
        all.m_AllCreatedTroopData.push_back(std::move(made));
    }
    if (!pieces.IsGood())
        return {};
    return [all = std::move(all)] { LoadingSavingInterface::SaveTroopData(all); };
}

// ---- Facilities and boosts

void SaveFacilities(const UserData& player)
{
    for (const auto& facility : player.m_AllFacilityData) {
        Store()->SetFacilityLevel(facility.m_FacilityName, facility.m_FacilityLevel);
        Store()->SetFacilitySkin(facility.m_FacilityName, facility.m_FacilitySkinIndex);
    }
}

std::string WriteFacilities(const UserData& player)
{
    std::string text;
    for (const auto& facility : player.m_AllFacilityData)
        text += fmt::format(
            "{} {} {} ", facility.m_FacilityName, facility.m_FacilityLevel, facility.m_FacilitySkinIndex);
    return text;
}

Values ReadFacilities(const std::string& text)
{
    UserData player;
    Pieces pieces(text);
    while (pieces.Left() >= 3)
        player.m_AllFacilityData.push_back({ pieces.Word(), pieces.Number(), pieces.Number() });
    if (!pieces.IsGood() || player.m_AllFacilityData.empty())
        return {};
    return [player = std::move(player)] { SaveFacilities(player); };
}

void SaveBoosts(const UserData& player)
{
    for (const auto& boost : player.m_AllBoostData)
        Store()->SetBoostLevel(BoostType(boost.m_BoostType), boost.m_BoostLevel);
}

std::string WriteBoosts(const UserData& player)
{
    std::string text;
    for (const auto& boost : player.m_AllBoostData)
        text += fmt::format("{} {} {} ", EnumName(BoostType(boost.m_BoostType)), boost.m_BoostType, boost.m_BoostLevel);
    return text;
}

Values ReadBoosts(const std::string& text)
{
    UserData player;
    Pieces pieces(text);
    while (pieces.Left() >= 3) {
        pieces.Word(); // its name, for whoever reads the text
        int type = pieces.Number(), level = pieces.Number();
        if (type >= 0 && type < int(BoostType::BOOST_COUNT))
            player.m_AllBoostData.push_back({ type, level });
    }
    if (!pieces.IsGood() || player.m_AllBoostData.empty())
        return {};
    return [player = std::move(player)] { SaveBoosts(player); };
}

// ---- Achievements, the day's tasks and quests: records with "|" behind each

void SaveAchievements(const UserData& player)
{
    for (const auto& [id, achievement] : player.m_AllAchievementsData) {
        Store()->SetAchievementCategoryLevel(id, achievement.m_AchievementCategoryLevel);
        Store()->SetAchievementProgress(id, achievement.m_AchievementProgress);
        Store()->SetAchievementProgressKoinsValue(id, achievement.m_AchievementProgressKoinsValue);
        Store()->SetAchievementProgressKoinsExponent(id, achievement.m_AchievementProgressKoinsExponent);
        Store()->SetAchievementAllStagesCleared(id, achievement.m_AllStagesCleared);
    }
}

std::string WriteAchievements(const UserData& player)
{
    std::string text;
    for (const auto& [id, achievement] : player.m_AllAchievementsData)
        text += fmt::format("{} {} {} {} {} {}|", id, achievement.m_AchievementCategoryLevel,
            achievement.m_AchievementProgress, achievement.m_AchievementProgressKoinsValue,
            achievement.m_AchievementProgressKoinsExponent, achievement.m_AllStagesCleared);
    return text;
}

Values ReadAchievements(const std::string& text)
{
    UserData player;
    for (auto record : Split(text, "|")) {
        Pieces pieces(record);
        AchievementsSaveData read { pieces.Word(), pieces.Number(), pieces.Number(), pieces.Word(), pieces.Number(),
            pieces.Number() };
        if (!pieces.IsGood())
            return {};
        player.m_AllAchievementsData[read.m_AchievementCategoryID] = read;
    }
    return [player = std::move(player)] { SaveAchievements(player); };
}

void SaveDailies(const UserData& player)
{
    for (const auto& [id, daily] : player.m_AllDailyAchievementsData) {
        Store()->SetDailyAchievementProgress(id, daily.m_AchievementProgress);
        Store()->SetDailyAchievementCleared(id, daily.m_AchievementCleared);
    }
}

std::string WriteDailies(const UserData& player)
{
    std::string text;
    for (const auto& [id, daily] : player.m_AllDailyAchievementsData)
        text += fmt::format("{} {} {}|", id, daily.m_AchievementProgress, daily.m_AchievementCleared);
    return text + Store()->GetLastDailyAchievementDate();
}

Values ReadDailies(const std::string& text)
{
    UserData player;
    std::string day;
    for (auto record : Split(text, "|")) {
        if (!record.starts_with("DAILYQUEST")) {
            day = record;
            continue;
        }
        Pieces pieces(record);
        DailyAchievementsSaveData read { pieces.Word(), pieces.Number(), pieces.Number() };
        if (!pieces.IsGood())
            return {};
        player.m_AllDailyAchievementsData[read.m_AchievementID] = read;
    }
    return [player = std::move(player), day] {
        SaveDailies(player);
        Store()->SetLastDailyAchievementDate(day);
    };
}

void SaveQuests(const UserData& player)
{
    for (const auto& [id, quest] : player.m_AllQuestsData)
        Store()->SetQuestProgress(id, quest.m_QuestTimesCompleted);
    for (size_t slot = 0; slot < player.m_CurrentActiveQuests.size(); ++slot)
        Store()->SetCurrentActiveQuestIndex(int(slot), player.m_CurrentActiveQuests[slot]);
    for (size_t slot = 0; slot < player.m_CurrentActiveStoryQuests.size(); ++slot)
        Store()->SetCurrentStoryActiveQuestIndex(int(slot), player.m_CurrentActiveStoryQuests[slot]);
}

std::string WriteQuests(const UserData& player)
{
    std::string text;
    for (const auto& [id, quest] : player.m_AllQuestsData)
        text += fmt::format("{} {}|", id, quest.m_QuestTimesCompleted);
    return text
        + fmt::format("ACTIVEQUESTS {} |QUESTCHAIN {} {} {} {} {}|STORYQUESTS {} ",
            fmt::join(player.m_CurrentActiveQuests, " "), Store()->GetQuestChainProgress(),
            Store()->GetQuestChainRequiredNumber(), Store()->GetQuestChainRewardClaimed(),
            Store()->GetQuestChainCompletedTotal(), int(Store()->GetQuestChainStatus()),
            fmt::join(player.m_CurrentActiveStoryQuests, " "));
}

Values ReadQuests(const std::string& text)
{
    UserData player;
    std::vector<int> chain;
    for (auto record : Split(text, "|\n\r")) {
        Pieces pieces(record);
        std::string name = pieces.Word();
        if (name == "ACTIVEQUESTS")
            for (int slot = 0; slot < 3; ++slot)
                player.m_CurrentActiveQuests.push_back(pieces.Left() > 0 ? pieces.Word() : "");
        else if (name == "QUESTCHAIN")
            while (pieces.Left() > 0)
                chain.push_back(pieces.Number());
        else if (name == "STORYQUESTS")
            while (pieces.Left() > 0)
                player.m_CurrentActiveStoryQuests.push_back(pieces.Number());
        else
            player.m_AllQuestsData[name] = { name, pieces.Number() };
        if (!pieces.IsGood())
            return {};
    }
    constexpr size_t MostStories = 10;
    if (chain.size() < 4 || player.m_CurrentActiveStoryQuests.size() > MostStories)
        return {};
    return [player = std::move(player), chain] {
        SaveQuests(player);
        Store()->SetQuestChainProgress(chain[0]);
        Store()->SetQuestChainRequiredNumber(chain[1]);
        Store()->SetQuestChainRewardClaimed(chain[2]);
        Store()->SetQuestChainCompletedTotal(chain[3]);
        if (chain.size() > 4) // older texts have none
            Store()->SetQuestChainStatus(QuestChainStatus(chain[4]));
    };
}

// ---- Calendars: "id;day;date of the last gift"

struct CalendarFields {
    Preference<int> PlayerPreferenceInterface::*id, PlayerPreferenceInterface::*day;
    Preference<std::string> PlayerPreferenceInterface::* date;
};
constexpr CalendarFields DailyGifts { &PlayerPreferenceInterface::m_CalendarId,
    &PlayerPreferenceInterface::m_LastCalendarDay, &PlayerPreferenceInterface::m_LastCollectedCalendarDate };
constexpr CalendarFields SeasonsGifts { &PlayerPreferenceInterface::m_SeasonalCalendarId,
    &PlayerPreferenceInterface::m_LastSeasonalCalendarDay,
    &PlayerPreferenceInterface::m_LastCollectedSeasonalCalendarDate };

template <const CalendarFields& Calendar> std::string WriteCalendar(const UserData&)
{
    PlayerPreferenceInterface& store = *Store();
    return fmt::format(
        "{};{};{}", (store.*Calendar.id).Get(), (store.*Calendar.day).Get(), (store.*Calendar.date).Get());
}

template <const CalendarFields& Calendar> Values ReadCalendar(const std::string& text)
{
    Pieces pieces(text, ";");
    int id = pieces.Number(), day = pieces.Number();
    std::string date = pieces.Left() > 0 ? pieces.Word() : ""; // none before the first gift
    if (!pieces.IsGood() || pieces.Left() > 0)
        return {};
    return [=] {
        PlayerPreferenceInterface& store = *Store();
        (store.*Calendar.id).Set(id);
        (store.*Calendar.day).Set(day);
        (store.*Calendar.date).Set(date);
    };
}

// ---- A season's money and sparks

void SaveSeasonalCurrency(const UserData& player)
{
    Store()->SetSeasonalCurrency(Global_GameSettings::Instance()->m_CurrentSeason, player.m_SeasonalCurrency);
}

std::string WriteSeasonalCurrency(const UserData& player)
{
    return std::to_string(player.m_SeasonalCurrency);
}

Values ReadSeasonalCurrency(const std::string& text)
{
    UserData player;
    Pieces pieces(text);
    player.m_SeasonalCurrency = pieces.Number();
    if (!pieces.IsGood())
        return {};
    return [player = std::move(player)] { SaveSeasonalCurrency(player); };
}

void SaveSparks(const UserData& player)
{
    Store()->SetAvailablePrestigeCurrency(player.m_AvailablePrestigeCurrency);
    Store()->SetLifetimePrestigeCurrency(player.m_LifetimePrestigeCurrency);
}

std::string WriteSparks(const UserData& player)
{
    return fmt::format("{};{};{}", player.m_AvailablePrestigeCurrency, player.m_LifetimePrestigeCurrency,
        Store()->GetNumberOfPrestigeDone());
}

Values ReadSparks(const std::string& text)
{
    UserData player;
    Pieces pieces(text, ";");
    player.m_AvailablePrestigeCurrency = pieces.Number();
    player.m_LifetimePrestigeCurrency = pieces.Number();
    int prestiges = pieces.Left() > 0 ? pieces.Number() : 0; // older texts have none
    if (!pieces.IsGood())
        return {};
    return [player = std::move(player), prestiges] {
        SaveSparks(player);
        Store()->SetNumberOfPrestigeDone(prestiges);
    };
}

// ---- Skins and the facilities' prestige: numbers

std::vector<int> ReadNumbers(const std::string& text, size_t most)
{
    Pieces pieces(text, " ");
    std::vector<int> numbers;
    while (pieces.Left() > 0 && numbers.size() < most)
        numbers.push_back(pieces.Number());
    return pieces.IsGood() ? numbers : std::vector<int>();
}

struct SkinFields {
    int UserData::* selected;
    std::vector<int> UserData::* unlocks;
    void (PlayerPreferenceInterface::*select)(int index);
    void (PlayerPreferenceInterface::*unlock)(int index, int isUnlocked);
};
constexpr SkinFields IslandSkins { &UserData::m_SelectedIslandSkin, &UserData::m_IslandSkinUnlocks,
    &PlayerPreferenceInterface::SetActiveIslandSkinIndex, &PlayerPreferenceInterface::SetIslandSkinUnlocked };
constexpr SkinFields HeadSkins { &UserData::m_SelectedIslandHeadSkin, &UserData::m_IslandHeadSkinUnlocks,
    &PlayerPreferenceInterface::SetActiveIslandHeadSkinIndex, &PlayerPreferenceInterface::SetIslandHeadSkinUnlocked };

template <const SkinFields& Skins> void SaveSkins(const UserData& player)
{
    PlayerPreferenceInterface& store = *Store();
    (store.*Skins.select)(player.*Skins.selected);
    for (size_t i = 0; i < (player.*Skins.unlocks).size(); ++i)
        (store.*Skins.unlock)(int(i), (player.*Skins.unlocks)[i]);
}

template <const SkinFields& Skins> std::string WriteSkins(const UserData& player)
{
    std::string text = std::to_string(player.*Skins.selected);
    for (int isUnlocked : player.*Skins.unlocks)
        text += fmt::format(" {}", isUnlocked);
    return text;
}

template <const SkinFields& Skins> Values ReadSkins(const std::string& text)
{
    constexpr size_t Most = 10;
    auto numbers = ReadNumbers(text, 1 + Most);
    if (numbers.empty())
        return {};
    UserData player;
    player.*Skins.selected = numbers[0];
    (player.*Skins.unlocks).assign(numbers.begin() + 1, numbers.end());
    return [player = std::move(player)] { SaveSkins<Skins>(player); };
}

void SaveFacilitiesPrestige(const UserData& player)
{
    for (size_t i = 0; i < player.m_FacilitiesPrestigeLevel.size(); ++i)
        Store()->SetFacilityPrestigeLevel(int(i), player.m_FacilitiesPrestigeLevel[i]);
}

std::string WriteFacilitiesPrestige(const UserData& player)
{
    return fmt::format("{}", fmt::join(player.m_FacilitiesPrestigeLevel, " "));
}

Values ReadFacilitiesPrestige(const std::string& text)
{
    UserData player;
    auto numbers = ReadNumbers(text, player.m_FacilitiesPrestigeLevel.size());
    if (numbers.empty())
        return {};
    std::copy(numbers.begin(), numbers.end(), player.m_FacilitiesPrestigeLevel.begin());
    return [player = std::move(player)] { SaveFacilitiesPrestige(player); };
}

constexpr SaveUnit Units[int(SaveFileType::COUNT)] {
    // in the order of SaveFileType
    { "uad", SaveUser, WriteUser, ReadUser },
    { "troops", SaveTroops, WriteTroops, ReadTroops },
    { "buildings", SaveBuildings, WriteBuildings, ReadBuildings },
    { "facilities", SaveFacilities, WriteFacilities, ReadFacilities },
    { "boost", SaveBoosts, WriteBoosts, ReadBoosts },
    { "achievements", SaveAchievements, WriteAchievements, ReadAchievements },
    { "dailyachievements", SaveDailies, WriteDailies, ReadDailies },
    { "calendar", nullptr, WriteCalendar<DailyGifts>, ReadCalendar<DailyGifts> },
    { "quests", SaveQuests, WriteQuests, ReadQuests },
    { "seasonalcurrency", SaveSeasonalCurrency, WriteSeasonalCurrency, ReadSeasonalCurrency },
    { "seasonalcalendar", nullptr, WriteCalendar<SeasonsGifts>, ReadCalendar<SeasonsGifts> },
    { "prestigecurrency", SaveSparks, WriteSparks, ReadSparks },
    { "islandcustomization", SaveSkins<IslandSkins>, WriteSkins<IslandSkins>, ReadSkins<IslandSkins> },
    { "prestigefacilitylevel", SaveFacilitiesPrestige, WriteFacilitiesPrestige, ReadFacilitiesPrestige },
    { "islandheadcustomization", SaveSkins<HeadSkins>, WriteSkins<HeadSkins>, ReadSkins<HeadSkins> },
};

}

const SaveUnit& SaveUnit::Of(SaveFileType unit)
{
    return Units[int(unit)];
}

void UserData::Save(SaveFileType unit) const
{
    if (auto save = SaveUnit::Of(unit).m_Save)
        save(*this);
}

void UserData::SaveData_User() const
{
    Store()->SetPlayerName(m_UserName);
    SaveSeasonalCurrency(*this);
    SaveTotals(*this);
    SaveUser(*this);
}

// Of the fields that newer versions added, only whole groups count.
bool UserData::LoadUserDataFromServer(const std::string& text)
{
    Pieces pieces(text);
    const size_t count = pieces.Left();
    if (count < 6)
        return false;
    UserData read = *this;
    read.m_LastUpdatedTimestamp = pieces.Number<double>();
    read.m_Level = pieces.Number();
    read.m_Exp = pieces.Number();
    auto amount = [&] {
        std::string value = pieces.Word();
        return ZimzimNumber(value, pieces.Number());
    };
    read.m_Koins = amount();
    read.m_Gems = pieces.Number();
    if (count >= 8)
        read.m_LastUpdatedPassiveRate = amount();
    if (count >= 10) {
        read.m_TotalBuildingPlaced = pieces.Number();
        read.m_TotalBuildingBought = pieces.Number();
    }
    if (count >= 12) {
        read.m_TotalTroopPlaced = pieces.Number();
        read.m_TotalTroopBought = pieces.Number();
    }
    if (count >= 15) {
        read.m_TutorialState = pieces.Number();
        read.m_Udid = pieces.Word();
        pieces.Word(); // when it was written
    }
    if (count >= 17) {
        auto network = EnumFromName<SocialNetworkEnum>(pieces.Word());
        read.SetSocialLogin(network.value_or(SocialNetworkEnum::NONE), pieces.Word());
    }
    if (count >= 18)
        read.m_LettersWritten = pieces.Number();
    if (count >= 19)
        read.m_HasStarterPack = pieces.Number() == 1;
    if (count >= 20)
        read.m_ClaimedMail = pieces.Word();
    if (!pieces.IsGood())
        return false;
    *this = std::move(read);
    return true;
}

std::string UserData::GetUserDataForServer() const
{
    return WriteRecord(
        *this, fmt::format("{:.15g}", m_LastUpdatedTimestamp), m_LettersWritten, m_HasStarterPack, m_ClaimedMail);
}
