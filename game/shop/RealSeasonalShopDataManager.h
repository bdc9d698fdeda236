#pragma once
#include "engine/ui/Sprite.h"
#include "game/core/CurrentSeason.h"
#include "game/core/Singleton.h"
#include "game/shop/RealSeasonalShopItemList.h"

// What the season in force sells, how it dresses its screens, and how much of it the player owns.
class RealSeasonalShopDataManager : public Singleton<RealSeasonalShopDataManager> {
public:
    // In the order in which the shop shows them.
    std::vector<RealSeasonalShopItemData> m_TroopShopData, m_BuildingShopData, m_PackageShopData;
    static Ref<Sprite> GetIcon(const RealSeasonalShopItemData& item);
    static std::string_view GetMoneyName(); // "Ice Pops"
    const std::string& GetPremiumTroopTechName() const { return m_PremiumTroopTechnicalName; } // "" outside a season

    // ---- Themes
    static std::array<SeasonTheme, 2> GetSeasonTheme(CurrentSeason season);
    static Ref<Sprite> GetThemeIcon(SeasonTheme theme); // null for NONE
    static std::string_view GetLocalisedThemeTextID(SeasonTheme theme);
    // Of an item of any season, told by its technical name.
    static SeasonTheme GetItemSeasonThemeByTechnicalName(std::string_view technicalName);

    // ---- Dress of the season's screens
    struct Decoration {
        Ref<Sprite> top, side;
    };
    static Decoration GetSeasonalDecoration();
    static std::string GetLocalisedSeasonalShopTitle();
    static std::string GetLocalisedSeasonalCalendarTitle();

    // ---- What the player owns
    void CalculateCurrentSeasonOwned(); // when the shop opens; after that it keeps count of buildings
    int GetSeasonalOwned() const { return m_SeasonalOwned; }
    int GetSeasonThemeItemOwned(SeasonTheme theme) const { return m_TotalThemeItemOwned.at(size_t(theme)); }
    bool IsPassUnlockRequirement(const RealSeasonalShopItemData& item) const;
    static std::string GetLocalisedUnlockRequirementText(const RealSeasonalShopItemData& item);

private:
    Fields Bound() override { return { FIELD(m_RealSeasonalShopData) }; }
    void OnStart() override;
    void LoadSeasonalData();
    static SeasonTheme GetSeasonThemeByUnlockRequirement(const RealSeasonalShopItemData& item);

    std::vector<Ref<TextAsset>> m_RealSeasonalShopData; // by season
    std::string m_SearchSeasonKey, m_PremiumTroopTechnicalName;
    int m_SeasonalOwned = 0;
    std::array<int, size_t(SeasonTheme::COUNT)> m_TotalThemeItemOwned {};
};
