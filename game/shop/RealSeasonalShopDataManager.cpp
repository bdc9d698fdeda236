#include "game/shop/RealSeasonalShopDataManager.h"
#include "engine/base/Strings.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"

COMPONENT(RealSeasonalShopDataManager);

namespace {
std::string AsName(std::string_view capitals) // "NEW YEAR" becomes "New Year"
{
    std::string name(capitals);
    for (size_t i = 1; i < name.size(); ++i)
        if (name[i] >= 'A' && name[i] <= 'Z' && name[i - 1] != ' ')
            name[i] = char(name[i] - 'A' + 'a');
    return name;
}
}

void RealSeasonalShopDataManager::OnStart()
{
    LoadSeasonalData();
    ListenForLife<&RealSeasonalShopDataManager::LoadSeasonalData>(GlobalEvents::OnSeasonChanged);
    ListenForLife<&RealSeasonalShopDataManager::CalculateCurrentSeasonOwned>(GlobalEvents::OnGetBuildingAsReward);
}

void RealSeasonalShopDataManager::LoadSeasonalData()
{
    // The tables of the first four seasons don't name these themselves.
    constexpr std::pair<const char*, const char*> Old[] = {
        { "2018XMAS", "ZIM_TROOP_2018XMAS_SMOL_TRAIN" },
        { "2019CNY", "ZIM_TROOP_2019CNY_SMOL_DRAGON" },
        { "2019SPRING", "ZIM_TROOP_2019SPRING_SMOL_FLOWERKART" },
        { "2019EASTER", "ZIM_TROOP_2019EASTER_SMOL_GUNDAMU" },
    };
    RealSeasonalShopItemList shop;
    if (auto season = Global_GameSettings::Instance()->m_CurrentSeason; season != CurrentSeason::DEFAULT) {
        size_t number = size_t(season) - 1;
        const std::string& table = m_RealSeasonalShopData.at(number)->m_Text;
        if (number < std::size(Old)) {
            shop = RealSeasonalShopItemList::ReadOldTable(table);
            std::tie(shop.m_SearchSeasonKey, shop.m_PremiumTroopTechnicalName) = Old[number];
        } else {
            shop = RealSeasonalShopItemList::ReadTable(table);
        }
    }
    m_SearchSeasonKey = shop.m_SearchSeasonKey;
    m_PremiumTroopTechnicalName = shop.m_PremiumTroopTechnicalName;
    m_TroopShopData = std::move(shop.m_TroopList);
    m_BuildingShopData = std::move(shop.m_BuildingList);
    m_PackageShopData = std::move(shop.m_PackageList);
}

Ref<Sprite> RealSeasonalShopDataManager::GetIcon(const RealSeasonalShopItemData& item)
{
    return item.m_ItemType == SeasonalShopItemType::PACKAGE
        ? Assets::Load<Sprite>("UI/UIAssets/Shop/Season/" + item.m_TechName)
        : PrefabDataManager::Instance()->GetIconSprite(item.RewardType(), item.m_TechName);
}

std::string_view RealSeasonalShopDataManager::GetMoneyName()
{
    return Global_Localisation::GetText(Global_GameSettings::Instance()->GetSeasonalCurrencyTextID());
}

// ---- Themes

std::array<SeasonTheme, 2> RealSeasonalShopDataManager::GetSeasonTheme(CurrentSeason season)
{
    int second = int(season) * 2;
    return { SeasonTheme(std::max(second - 1, 0)), SeasonTheme(second) };
}

Ref<Sprite> RealSeasonalShopDataManager::GetThemeIcon(SeasonTheme theme)
{
    return Assets::Load<Sprite>(fmt::format("UI/UIAssets/Season/UI_ICON_THEME_{}", EnumName(theme)));
}

std::string_view RealSeasonalShopDataManager::GetLocalisedThemeTextID(SeasonTheme theme)
{
    return Global_Localisation::GetText(fmt::format("SEASONALTHEME_{}", EnumName(theme)));
}

SeasonTheme RealSeasonalShopDataManager::GetItemSeasonThemeByTechnicalName(std::string_view technicalName)
{
    auto words = Split(technicalName, "_"); // ZIM_BUILD_2019SPRING_SMOL_PICNIC_AZURE
    if (words.size() != 6)
        return SeasonTheme::NONE;
    std::string_view season = words[2], theme = words[5];
    if (season == "2018XMAS") // the two oldest seasons use colours
        return theme == "RED" ? SeasonTheme::FESTIVE : SeasonTheme::JOYFUL;
    if (season == "2019CNY")
        return theme == "RED" ? SeasonTheme::FORTUNE : SeasonTheme::JADE;
    return EnumFromName<SeasonTheme>(theme).value_or(SeasonTheme::NONE);
}

// ---- Dress

RealSeasonalShopDataManager::Decoration RealSeasonalShopDataManager::GetSeasonalDecoration()
{
    std::string path = fmt::format(
        "UI/UIAssets/Season/UI_POPUP_SEASONAL_{}", EnumName(Global_GameSettings::Instance()->m_CurrentSeason));
    return { Assets::Load<Sprite>(path), Assets::Load<Sprite>(path + "_SIDE") };
}

std::string RealSeasonalShopDataManager::GetLocalisedSeasonalShopTitle()
{
    using Texts = Global_Localisation;
    return Texts::GetText(
        "SEASONAL_SHOP_PREFIX", Texts::GetText(Global_GameSettings::Instance()->GetSeasonalTitleTextID()));
}

std::string RealSeasonalShopDataManager::GetLocalisedSeasonalCalendarTitle()
{
    using Texts = Global_Localisation;
    return Texts::GetText("SEASONALMENU_REWARDS_GENERIC_TITLE",
        Texts::GetText(Global_GameSettings::Instance()->GetSeasonalTitleTextID()));
}

// ---- What the player owns

void RealSeasonalShopDataManager::CalculateCurrentSeasonOwned()
{
    m_SeasonalOwned = 0;
    m_TotalThemeItemOwned = {};
    if (m_SearchSeasonKey.empty())
        return;
    auto count = [&](const auto& items) {
        for (const auto& item : items)
            if (Contains(item.m_TechName, m_SearchSeasonKey)) {
                m_SeasonalOwned += item.m_QuantityOwned;
                m_TotalThemeItemOwned[size_t(GetItemSeasonThemeByTechnicalName(item.m_TechName))]
                    += item.m_QuantityOwned;
            }
    };
    const UserData& player = UserAccountManager::Instance()->m_UserData;
    count(player.m_AllTroopData.m_AllOwnedTroops);
    count(player.m_AllBuildingData.m_AllOwnedBuildings);
}

SeasonTheme RealSeasonalShopDataManager::GetSeasonThemeByUnlockRequirement(const RealSeasonalShopItemData& item)
{
    if (item.m_Requirement == UnlockRequirement::SEASONTHEME)
        return item.m_UnlockTheme;
    std::string_view name = EnumName(item.m_Requirement); // "JOYFULITEMS"
    return EnumFromName<SeasonTheme>(name.substr(0, name.find("ITEMS"))).value_or(SeasonTheme::NONE);
}

bool RealSeasonalShopDataManager::IsPassUnlockRequirement(const RealSeasonalShopItemData& item) const
{
    using enum UnlockRequirement;
    const UserData& player = UserAccountManager::Instance()->m_UserData;
    switch (item.m_Requirement) {
    case NONE:
    case COUNT:
        return true;
    case SEASONALITEMS:
        return m_SeasonalOwned >= item.m_RequirementAmount;
    case SPECIFICSEASONALTROOP:
        return player.GetSpecificTroopOwnedCount(item.m_RequiredTechnicalName) >= item.m_RequirementAmount;
    case SPECIFICSEASONALBUILDING:
        return player.GetSpecificBuildingOwnedCount(item.m_RequiredTechnicalName) >= item.m_RequirementAmount;
    case SEASONALBUILDINGTYPE: {
        int owned = 0;
        for (const auto& building : player.m_AllBuildingData.m_AllOwnedBuildings)
            if (Contains(building.m_TechName, item.m_RequiredTechnicalName))
                owned += building.m_QuantityOwned;
        return owned >= item.m_RequirementAmount;
    }
    default:
        return GetSeasonThemeItemOwned(GetSeasonThemeByUnlockRequirement(item)) >= item.m_RequirementAmount;
    }
}

std::string RealSeasonalShopDataManager::GetLocalisedUnlockRequirementText(const RealSeasonalShopItemData& item)
{
    using Texts = Global_Localisation;
    using enum UnlockRequirement;
    if (item.m_Requirement == SPECIFICSEASONALTROOP || item.m_Requirement == SPECIFICSEASONALBUILDING)
        return Texts::GetText("SEASONAL_UNLOCKREQUIREMENT_SPECIFICITEM_TXT", item.m_RequirementAmount,
            Texts::GetText(item.m_RequiredTechnicalName + "_NAME"));
    return Texts::GetText("SEASONAL_UNLOCKREQUIREMENT_ITEM_TXT", item.m_RequirementAmount,
        item.m_Requirement == SEASONALITEMS
            ? AsName(Texts::GetText(Global_GameSettings::Instance()->GetSeasonalTitleTextID()))
            : std::string(GetLocalisedThemeTextID(GetSeasonThemeByUnlockRequirement(item))));
}
