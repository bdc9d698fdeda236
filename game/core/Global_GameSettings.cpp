/*
 * Corrects the designer's tuning values at start-up and serves lookups that depend on season or HQ
 * level. Initialise repairs the values, then applies the saved season, which raises the season
 * event. The text ids and the sprite path are built from the season held at the time of the call.
 * Setters store first and raise their event afterwards, because handlers run inside the raising
 * call.
 */
#include "game/core/Global_GameSettings.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/GlobalEvents/Loading.h"
#include "game/player/PlayerPreferenceInterface.h"

COMPONENT(Global_GameSettings);

// The current season is left out of this list, because Initialise takes it from the player's
// preferences.
Fields Global_GameSettings::Bound()
{
    return { FIELD(m_ImportedBuildingData), FIELD(m_ImportedTroopData), FIELD(m_FacilitiesData),
        FIELD(m_HQCostScalingData), FIELD(m_PrestigeLevelIntervalData), FIELD(m_IslandSkins), FIELD(m_IslandHeadSkins),
        FIELD(m_OriginalButtonColor), FIELD(m_OriginalButtonFontColor), FIELD(m_DarkenedButtonColor),
        FIELD(m_DarkenedButtonFontColor), FIELD(m_TransparentIconColor), FIELD(m_AKGMult), FIELD(m_GemAKGMult),
        FIELD(m_PKGMult), FIELD(m_GemPKGMult), FIELD(m_MinHQLevelTreshold), FIELD(m_HQLevelInterval),
        FIELD(m_MutliplierAmount), FIELD(m_PrestigeCurrencyKoinBoost), FIELD(m_Base_MaxOfflineKoinGeneration_ms),
        FIELD(m_Max_MaxOfflineKoinGeneration_ms), FIELD(m_Increment_MaxOfflineKoinGeneration_ms),
        FIELD(m_MaximumNumberOfTroops), FIELD(m_EnableTroopInteraction), FIELD(m_TowerRange), FIELD(m_CheckInterval),
        FIELD(m_RareSpawnMinGemsReward), FIELD(m_RareSpawnMaxGemsReward), FIELD(m_MinRequiredHqPrestigeLevel),
        FIELD(m_TutorialNameChangeLevel), FIELD(m_MaxStoryQuests), FIELD(m_TutorialRewardType),
        FIELD(m_TutorialRewardAmount), FIELD(m_QuestChainRewardGems), FIELD(m_QuestChainRewardSeasonal),
        FIELD(m_QuestChainRewardKoins), FIELD(m_SeasonalConversionRate),
        FIELD(m_CameraModeBackButtonExitsImmediatelyAlways), FIELD(m_EditModeConfirmBuildingButtonExits),
        FIELD(m_TargetApplicationNumber) };
}

void Global_GameSettings::Initialise()
{
    Singleton::Initialise();
    // Must precede the season event, so that its handlers already see corrected values.
    CheckValues();
    SetCurrentSeason(PlayerPreferenceInterface::Instance()->mySavedseason);
}

void Global_GameSettings::CheckValues()
{
    // The game divides by these, or waits for them.
    auto checkStep = [](auto& value, std::string_view name) {
        // Fractions pass, so 0.5 stays, while 0 and -2 become 1.
        if (value > 0)
            return;
        Log::Error("[Global_GameSettings] {} is {}, 1 is used", name, value);
        value = 1;
    };
    checkStep(m_HQLevelInterval, "m_HQLevelInterval");
    checkStep(m_PrestigeCurrencyKoinBoost, "m_PrestigeCurrencyKoinBoost");
    checkStep(m_CheckInterval, "m_CheckInterval");
    // Taken by reference, so that the correction lands in the table itself.
    for (auto& band : m_PrestigeLevelIntervalData)
        checkStep(band.m_LevelInterval, "m_LevelInterval");

    // The player's record has room for so many.
    auto checkCount = [](auto& list, size_t most, std::string_view name) {
        if (list.size() <= most)
            return;
        Log::Error("[Global_GameSettings] {} has {} entries, {} are used", name, list.size(), most);
        // Cuts from the end, so the entries that remain keep their index: of 12 skins, 0 to 9
        // stay.
        list.resize(most);
    };
    checkCount(m_IslandSkins, 10, "m_IslandSkins");
    checkCount(m_IslandHeadSkins, 10, "m_IslandHeadSkins");
    checkCount(m_FacilitiesData, 25, "m_FacilitiesData");
    // Limited without a log entry: -3 becomes 0 and 14 becomes 10.
    m_MaxStoryQuests = std::clamp(m_MaxStoryQuests, 0, 10);
}

// ---- Season

void Global_GameSettings::SetCurrentSeason(int season)
{
    // The check comes before the cast, so m_CurrentSeason never takes a number outside the enum's
    // range from here.
    if (season < 0 || season >= int(CurrentSeason::COUNT)) {
        Log::Error("{} not exists in CurrentSeason yet. Setting it as default.", season);
        season = 0;
    }
    m_CurrentSeason = CurrentSeason(season);
    // Raised even if the season is the same as before.
    GlobalEvents::SendSeasonChanged();
}

std::string Global_GameSettings::GetSeasonalTitleTextID(CurrentSeason season) const
{
    // The id contains the enumerator's name, so renaming a season also changes the text key.
    return fmt::format("SEASONAL_{}", EnumName(season));
}

std::string Global_GameSettings::GetSeasonalCurrencyTextID() const
{
    return fmt::format("SEASONALCURRENCY_{}", EnumName(m_CurrentSeason));
}

Ref<Sprite> Global_GameSettings::GetSeasonalSprite() const
{
    return Assets::Load<Sprite>(fmt::format("UI/UIAssets/Season/UI_ICON_CURRENCY_{}", EnumName(m_CurrentSeason)));
}

// ---- Version, HQ prices

void Global_GameSettings::SetTargetApplicationNumber(std::string version)
{
    m_TargetApplicationNumber = std::move(version);
    GlobalEvents::SendTargetVersionNumberReceived();
}

// The pointer leads into m_HQCostScalingData and holds only while that list is unchanged. Both
// limits are inclusive, and the first matching band wins if two overlap. With bands 1 to 150 and
// 151 to -1, hqLevel 149 gives the first and 150 the second.
const HQ_Data* Global_GameSettings::GetHQDataForLevel(int hqLevel) const
{
    int bought = hqLevel + 1;
    for (const auto& band : m_HQCostScalingData)
        if (band.m_BaseLevel <= bought && (band.m_MaxLevel == -1 || band.m_MaxLevel >= bought))
            return &band;
    // Reached when the list is empty or has a gap at this level, so callers must check for null.
    return nullptr;
}
