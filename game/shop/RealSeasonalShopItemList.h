#pragma once
#include "game/core/RewardTypeEnum.h"
#include "game/world/TroopRace.h"
#include <string>
#include <vector>

// Each season has two, in the order of the seasons.
enum class SeasonTheme {
    NONE,
    FESTIVE,
    JOYFUL,
    FORTUNE,
    JADE,
    AZURE,
    VERDANT,
    GLAZED,
    SUGARED,
    FIESTA,
    CIRQUE,
    SUNNY,
    TROPICAL,
    COUNT
};

enum class SeasonalShopItemType { PACKAGE, TROOP, BUILDING };

// What the player has to own before he can buy an item.
enum class UnlockRequirement {
    NONE,
    SEASONALITEMS,
    SPECIFICSEASONALTROOP,
    SPECIFICSEASONALBUILDING,
    SEASONALBUILDINGTYPE,
    SEASONTHEME,
    JOYFULITEMS,
    FESTIVEITEMS,
    FORTUNEITEMS,
    JADEITEMS,
    AZUREITEMS,
    VERDANTITEMS,
    GLAZEDITEMS,
    SUGAREDITEMS,
    COUNT
};

struct RealSeasonalShopItemData {
    SeasonalShopItemType m_ItemType = SeasonalShopItemType::PACKAGE;
    std::string m_TechName;
    int m_Cost = 0; // the season's money; packages of it cost gems
    int m_Quantity = 1;
    SeasonTheme m_Theme = SeasonTheme::NONE;
    TroopRace m_TroopRace = TroopRace::ALL; // also of buildings
    UnlockRequirement m_Requirement = UnlockRequirement::NONE;
    int m_RequirementAmount = 0;
    std::string m_RequiredTechnicalName; // of a troop, a building, or a part of buildings' names
    bool m_IsGround = false;
    SeasonTheme m_UnlockTheme = SeasonTheme::NONE; // for SEASONTHEME

    RewardTypeEnum RewardType() const // as which it is given
    {
        return m_ItemType == SeasonalShopItemType::TROOP   ? RewardTypeEnum::TROOPS
            : m_ItemType == SeasonalShopItemType::BUILDING ? RewardTypeEnum::BUILDINGS
                                                           : RewardTypeEnum::SEASONALS;
    }
    bool operator==(const RealSeasonalShopItemData&) const = default;
};

// What the shop of a season sells.
struct RealSeasonalShopItemList {
    // Two forms of table: that of the first four seasons, whose items stand by their price, and that of all later ones.
    static RealSeasonalShopItemList ReadOldTable(std::string_view table);
    static RealSeasonalShopItemList ReadTable(std::string_view table);

    std::string m_SearchSeasonKey; // in the technical names of its items
    std::string m_PremiumTroopTechnicalName; // for real money
    std::vector<RealSeasonalShopItemData> m_PackageList, m_BuildingList, m_TroopList;

private:
    std::vector<RealSeasonalShopItemData>& ListOf(SeasonalShopItemType type);
};
