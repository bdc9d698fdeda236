/*
 * Maps the names used in the tables to functions that read the player's present state.
 * Measure::Find looks a name up in one constant table, whose rows hold either a count or a rate,
 * so callers must check which one is set. Goal::Read builds on it to turn text into goals that
 * IsReached can test.
 */
#include "game/progression/Measure.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "game/economy/FacilitiesManager.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/progression/StoryEventsManager.h"
#include "game/world/ZimzimBuildingType.h"

namespace {

using Kind = Measure::Kind;

UserAccountManager& Account()
{
    return *UserAccountManager::Instance();
}

int HQLevel(const Kind&)
{
    return Account().GetHQLevel();
}

int AllFacilityLevels(const Kind&)
{
    return Account().GetTotalFacilitylevel();
}

int BuildingsOwned(const Kind& kind)
{
    const UserData& player = Account().m_UserData;
    switch (kind.building) {
    case ZimzimBuildingType::ANY:
        return player.GetNumberOfBuildingsOwned();
    case ZimzimBuildingType::TOWERS:
        return player.GetNumberOfTowersOwned();
    case ZimzimBuildingType::SILO_KOIN:
        return player.GetNumberOfKoinStorageOwned();
    default:
        return player.GetNumberOfTrees(kind.building);
    }
}

int TroopsOwned(const Kind& kind)
{
    const UserData& player = Account().m_UserData;
    // ANY is the default of a Kind, so a goal, which passes an empty one, asks for the total.
    return kind.troop == "ANY" ? player.GetNumberOfTroopsOwned() : player.GetSpecificTroopOwnedCount(kind.troop);
}

// Several names may share one function, as HQ_LEVEL and HQLEVELREACHED do. The rows that set a
// rate leave count null.
constexpr Measure Measures[] = {
    { "HQ_LEVEL", HQLevel },
    { "HQLEVELREACHED", HQLevel },
    { "COMBINEDFAC_LEVEL", AllFacilityLevels },
    { "FACILITYLEVELREACHED", AllFacilityLevels },
    { "FIRSTFAC_LEVEL", [](const Kind&) { return FacilitiesManager::Instance()->GetLevel(0); } },
    { "BUILDING_BOUGHT_QTY", [](const Kind&) { return Account().GetTotalBuildingBought(); } },
    { "BUILDINGTYPEBUILT", BuildingsOwned },
    { "TROOP_BOUGHT_QTY", [](const Kind&) { return Account().GetTotalTroopBought(); } },
    { "TROOPTYPEBUILT", TroopsOwned },
    { "PIRATES_EVENT_COMPLETED",
        [](const Kind&) { return Account().m_UserData.GetAchievementProgress("PIRATE_EVENTCLEAR"); } },
    { "PIRATES_SHOTDOWN", [](const Kind&) { return Account().m_UserData.GetAchievementProgress("PIRATE_SHOTDOWN"); } },
    { "PIRATES_SHOTDOWN_NOW", [](const Kind&) { return StoryEventsManager::Instance()->GetPiratesKilled(); } },
    { "PRESTIGEDTIMES", [](const Kind&) { return PlayerPreferenceInterface::Instance()->GetNumberOfPrestigeDone(); } },
    { "NAMECHANGED", [](const Kind&) { return int(PlayerPreference::GetNameChanged()); } },
    { .name = "AKG_RATE",
        .rate = []() -> const ZimzimNumber& { return KoinsGenerationManager::Instance()->GetFinalActiveRate(); } },
    { .name = "PKG_RATE",
        .rate = []() -> const ZimzimNumber& { return KoinsGenerationManager::Instance()->GetFinalPassiveRate(); } },
};

}

const Measure* Measure::Find(std::string_view name)
{
    auto found = std::ranges::find(Measures, name, &Measure::name);
    // The pointer leads into the constant table, so goals and quests can keep it for the whole
    // run.
    return found == std::end(Measures) ? nullptr : found;
}

std::vector<Goal> Goal::Read(std::string_view text)
{
    std::vector<Goal> goals;
    auto words = Split(text == "-" ? "" : text, " ");
    // Words go in pairs of name and value; a name at the end without a value counts as unreadable.
    for (size_t i = 0; i < words.size(); i += 2) {
        auto measure = Measure::Find(words[i]);
        auto value = i + 1 < words.size() ? ToInt(words[i + 1]) : std::nullopt;
        // Rates are refused here, because IsReached calls count without a test. A bad pair is
        // dropped while the others stay.
        if (measure && measure->count && value)
            goals.push_back({ measure, *value });
        else
            Log::Error("Nothing measures \"{}\"", text);
    }
    return goals;
}
