#pragma once
#include "game/core/CurrentSeason.h"
#include "game/core/Singleton.h"
#include "game/economy/FacilityData.h"
#include "game/world/IslandSkinData.h"

// HQ prices for levels beyond the level table. Limits count the level that is bought.
struct HQ_Data {
    Fields Bound()
    {
        return { FIELD(m_BaseLevel), FIELD(m_MaxLevel), FIELD(m_BaseCostAtBaseLevel),
            FIELD(m_BaseHQUpgradeMultiplier) };
    }

    int m_BaseLevel = 1, m_MaxLevel = -1; // -1: no upper limit
    ZimzimNumber m_BaseCostAtBaseLevel = 786084;
    float m_BaseHQUpgradeMultiplier = 1.067f; // from one level to the next
};

// How many HQ levels a further spark takes.
struct PrestigeLevelIntervalData {
    Fields Bound() { return { FIELD(m_MinLevel), FIELD(m_MaxLevel), FIELD(m_LevelInterval) }; }

    int m_MinLevel = 0, m_MaxLevel = -1; // the end is not part of it; -1: no end
    int m_LevelInterval = 1;
};

// The designer's tuning values. Apart from the season nothing changes them while the game runs.
class Global_GameSettings : public Singleton<Global_GameSettings> {
public:
    // An unknown season, such as one of a newer version, counts as none.
    void SetCurrentSeason(int season);
    void SetTargetApplicationNumber(std::string version);

    std::string GetSeasonalTitleTextID(CurrentSeason season) const;
    std::string GetSeasonalTitleTextID() const { return GetSeasonalTitleTextID(m_CurrentSeason); }
    std::string GetSeasonalCurrencyTextID() const;
    Ref<Sprite> GetSeasonalSprite() const; // of the season's currency
    // The band of the level after this one, or null.
    const HQ_Data* GetHQDataForLevel(int hqLevel) const;

    // ---- Tables
    Ref<TextAsset> m_ImportedBuildingData, m_ImportedTroopData;
    std::vector<Ref<FacilityData>> m_FacilitiesData; // by facility index
    std::vector<HQ_Data> m_HQCostScalingData;
    std::vector<PrestigeLevelIntervalData> m_PrestigeLevelIntervalData;
    std::vector<IslandSkinData> m_IslandSkins;
    std::vector<IslandHeadSkinData> m_IslandHeadSkins;

    // ---- Buttons: usable, and too dear
    Colour m_OriginalButtonColor, m_OriginalButtonFontColor, m_DarkenedButtonColor, m_DarkenedButtonFontColor;
    Colour m_TransparentIconColor;

    // ---- Koins a tap and a second
    int m_AKGMult = 2, m_GemAKGMult = 3; // for each troop bought, each gem troop owned
    int m_PKGMult = 2, m_GemPKGMult = 3; // for each building
    int m_MinHQLevelTreshold = 150, m_HQLevelInterval = 25;
    float m_MutliplierAmount = 1.5f; // of the taps, at each interval from the threshold on
    int m_PrestigeCurrencyKoinBoost = 7; // lifetime sparks for 1 % more

    // ---- Time away
    int m_Base_MaxOfflineKoinGeneration_ms = 7200000;
    int m_Max_MaxOfflineKoinGeneration_ms = 28800000;
    int m_Increment_MaxOfflineKoinGeneration_ms = 900000; // for each Koin storage

    // ---- Troops, towers, raids
    int m_MaximumNumberOfTroops = 50;
    bool m_EnableTroopInteraction = true;
    float m_TowerRange = 10, m_CheckInterval = 2; // seconds
    int m_RareSpawnMinGemsReward = 2, m_RareSpawnMaxGemsReward = 10;

    // ---- Progress
    int m_MinRequiredHqPrestigeLevel = 400;
    int m_TutorialNameChangeLevel = 100;
    int m_MaxStoryQuests = 10;
    std::vector<int> m_TutorialRewardType { 0, 0, 0, 0, 1, 1 }; // 0 pays Koins, others gems
    std::vector<int> m_TutorialRewardAmount { 2000, 6000, 3000, 7000, 20, 20 };
    int m_QuestChainRewardGems = 20, m_QuestChainRewardSeasonal = 40, m_QuestChainRewardKoins = 100;

    // ---- Seasons, camera, version
    CurrentSeason m_CurrentSeason = CurrentSeason::DEFAULT;
    float m_SeasonalConversionRate = 3; // Koins a tap for a unit of another season's money
    bool m_CameraModeBackButtonExitsImmediatelyAlways = true;
    bool m_EditModeConfirmBuildingButtonExits = false;
    std::string m_TargetApplicationNumber; // the game asks for an update below it; empty: never

private:
    Fields Bound() override;
    void Initialise() override;
    void CheckValues();
};
