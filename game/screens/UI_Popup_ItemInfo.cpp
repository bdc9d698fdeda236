/*
 * Fills one card for many sorts of subject, with an Initialise for each. Buildings, troops and gem
 * shop products go through ShowItem for texts and bonus, then through SetKinds or
 * SetKindsOfBuilding for the two icons. Simpler subjects first hide the details and then show
 * again only what they need. Since the helpers switch parts on and off, their order matters:
 * whatever hides comes before whatever shows.
 */
#include "game/screens/UI_Popup_ItemInfo.h"
#include "engine/base/Strings.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/FacilityData.h"
#include "game/localisation/Global_Localisation.h"
#include "game/shop/RealSeasonalShopDataManager.h"
#include "game/shop/SeasonalShopProductData.h"
#include "game/shop/ShopProductsDataManager.h"
#include "game/troops/TroopDataManager.h"
#include "game/troops/TroopTemplate.h"
#include "game/world/BuildingDataManager.h"

COMPONENT(UI_Popup_ItemInfo);

Fields UI_Popup_ItemInfo::Bound()
{
    return { FIELD(m_ItemName), FIELD(m_ItemDescription), FIELD(m_PKGAKGText), FIELD(m_PKGAKGMultiplier),
        FIELD(m_SecondaryEffectText), FIELD(m_ItemIcon), FIELD(m_RaceIcon), FIELD(m_TypeIcon), FIELD(m_SeasonalIcon),
        FIELD(m_BonusIcon), FIELD(m_RelatedItemsGroup), FIELD(m_ItemBonusGroup), FIELD(m_UnlockIcons) };
}

void UI_Popup_ItemInfo::Initialise(const BuildingUnlockData& building)
{
    const std::string& name = building.m_TechnicalName;
    // ShowItem hides the secondary text and the group of troops, so it has to run before the calls
    // that may show them again.
    ShowItem(name, PrefabDataManager::Instance()->LoadBuildingSprite(name), false);
    ShowTroopsOf(name);
    // ShowTroopsOf has just switched this group on or off, so the test asks whether the building
    // unlocks any troop. If it does, the race icon is shown; if not, the building's own purpose
    // can take its place.
    if (m_RelatedItemsGroup->IsActiveSelf())
        SetKinds(EnumName(building.m_Race), "BUILDINGTROOP");
    else
        SetKindsOfBuilding(name, building.m_Race);
}

void UI_Popup_ItemInfo::Initialise(const TroopUnlockData& troop)
{
    const std::string& name = troop.m_TechnicalName;
    ShowItem(name, PrefabDataManager::Instance()->LoadTroopSprite(name), true);
    SetKinds(EnumName(troop.m_Race), troop.m_Flying ? "TRAITS_AIR" : "TRAITS_GROUND");
}

void UI_Popup_ItemInfo::Initialise(const SeasonalShopProductData& product)
{
    const std::string& name = product.m_ProductID;
    // Whatever is not a troop is handled as a building, both in ShowItem and in the icon for its
    // type.
    bool isTroop = product.m_ProductType == RewardTypeEnum::TROOPS;
    ShowItem(name, PrefabDataManager::Instance()->GetIconSprite(product.m_ProductType, name), isTroop, true);
    // The race is derived from the product's id, which also serves as the technical name for the
    // texts.
    SetKinds(EnumName(RaceOf(name)), isTroop ? "TRAITS_INFANTRY" : "BUILDINGMISC");
}

void UI_Popup_ItemInfo::Initialise(const ShopProductData& product)
{
    // Title and description are used as text ids just as they are, whereas the ids of items are
    // built from the technical name with "_NAME" and "_DESC".
    m_ItemName->SetText(Global_Localisation::GetText(product.m_Title));
    m_ItemDescription->SetText(Global_Localisation::GetText(product.m_Description));
    m_ItemIcon->SetSprite(Assets::Load<Sprite>(product.m_IconPath));
    HideDetails();
}

void UI_Popup_ItemInfo::HideDetails()
{
    // Race and type are hidden by way of their parents, so that what surrounds the icon goes with
    // it. No Initialise shows those two again, so a card that has been through here cannot serve a
    // building or troop afterwards.
    const Ref<SceneObject> details[] = { m_RaceIcon->Object().Parent(), m_TypeIcon->Object().Parent(),
        &m_SecondaryEffectText->Object(), m_RelatedItemsGroup, m_ItemBonusGroup };
    for (auto& part : details)
        part->SetActive(false);
}

void UI_Popup_ItemInfo::Initialise(const RealSeasonalShopItemData& item)
{
    using Texts = Global_Localisation;
    using enum SeasonalShopItemType;
    m_ItemName->SetText(Texts::GetText(item.m_TechName + "_NAME"));
    m_ItemIcon->SetSprite(RealSeasonalShopDataManager::GetIcon(item));
    // Hidden first, because SetKindsOfBuilding below shows the secondary text again for a tower.
    for (SceneObject* part : { &m_SecondaryEffectText->Object(), m_RelatedItemsGroup.Get(), m_ItemBonusGroup.Get() })
        part->SetActive(false);
    // A package holds the season's money: a quantity of 500 reads "500" and the name of the money.
    // It has neither race nor type, and it returns before the theme is looked at.
    if (item.m_ItemType == PACKAGE) {
        m_ItemDescription->SetText(fmt::format("{} {}", item.m_Quantity, RealSeasonalShopDataManager::GetMoneyName()));
        for (auto& kind : { m_RaceIcon, m_TypeIcon })
            kind->Object().Parent()->SetActive(false);
        return;
    }
    m_ItemDescription->SetText(Texts::GetText(item.m_TechName + "_DESC"));
    // Only a building can get an icon for its purpose; a troop shows its race and whether it walks
    // or flies.
    if (item.m_ItemType == BUILDING)
        SetKindsOfBuilding(item.m_TechName, item.m_TroopRace);
    else
        SetKinds(EnumName(item.m_TroopRace), item.m_IsGround ? "TRAITS_GROUND" : "TRAITS_AIR");
    // Without a theme the seasonal icon is not touched and keeps the state it has in the scene.
    if (item.m_Theme == SeasonTheme::NONE)
        return;
    m_SeasonalIcon->SetSprite(RealSeasonalShopDataManager::GetThemeIcon(item.m_Theme));
    m_SeasonalIcon->Object().Parent()->SetActive(true);
}

void UI_Popup_ItemInfo::Initialise(Ref<Sprite> sprite, const std::string& title, int amount, Ref<Sprite> currencyIcon)
{
    // Hides the bonus group too, which is shown again below to carry the currency: its icon and,
    // for an amount of 50, "x 50". The multiplier has no meaning here, so its parent is switched
    // off.
    HideDetails();
    m_ItemName->SetText(title);
    m_ItemIcon->SetSprite(sprite);
    m_ItemDescription->SetText("");
    m_ItemBonusGroup->SetActive(true);
    m_BonusIcon->SetSprite(currencyIcon);
    m_PKGAKGText->SetText(fmt::format("x {}", amount));
    m_PKGAKGMultiplier->Object().Parent()->SetActive(false);
}

void UI_Popup_ItemInfo::Initialise(const TroopTemplate& troop)
{
    ShowTitle(Global_Localisation::GetText(troop.m_LoreName));
}

void UI_Popup_ItemInfo::Initialise(const FacilityData& facility)
{
    ShowTitle(Global_Localisation::GetText(facility.m_FacilityName));
}

void UI_Popup_ItemInfo::InitialisePrestige(const std::string& name)
{
    // The name is shown as it stands, not looked up as a text id. ShowTitle hides the secondary
    // text, so it has to come before the lines that fill and show it.
    ShowTitle(name);
    m_SecondaryEffectText->SetText(Global_Localisation::GetText("POPUP_PRESTIGE_SPARKSDESC"));
    m_SecondaryEffectText->Object().SetActive(true);
}

void UI_Popup_ItemInfo::ShowTitle(std::string_view title)
{
    HideDetails();
    // Two levels up, so that what holds the icon disappears along with it.
    m_ItemIcon->Object().Parent()->Parent()->SetActive(false);
    m_ItemName->SetText(title);
}

void UI_Popup_ItemInfo::ShowItem(const std::string& techName, Ref<Sprite> icon, bool isTroop, bool isForGems)
{
    auto settings = Global_GameSettings::Instance();
    // Four settings for two questions: a troop takes an AKG factor and a building a PKG one, each
    // with a separate value when bought for gems. A factor of 3 is shown as "X3".
    int factor = isTroop ? (isForGems ? settings->m_GemAKGMult : settings->m_AKGMult)
                         : (isForGems ? settings->m_GemPKGMult : settings->m_PKGMult);
    m_ItemName->SetText(Global_Localisation::GetText(techName + "_NAME"));
    m_ItemDescription->SetText(Global_Localisation::GetText(techName + "_DESC"));
    m_ItemIcon->SetSprite(icon);
    m_PKGAKGText->SetText(Global_Localisation::GetText(isTroop ? "UI_POPUI_AKGTEXT" : "UI_POPUI_PKGTEXT"));
    m_PKGAKGMultiplier->SetText(fmt::format("X{}", factor));
    m_BonusIcon->SetSprite(
        Assets::Load<Sprite>(isTroop ? "UI/UIAssets/UI_ICON_INCREASEAKG" : "UI/UIAssets/UI_ICON_INCREASEPKG"));
    // Both start hidden; the caller shows them afterwards where they apply.
    m_SecondaryEffectText->Object().SetActive(false);
    m_RelatedItemsGroup->SetActive(false);
}

void UI_Popup_ItemInfo::SetKinds(std::string_view race, std::string_view type)
{
    // The names become part of the asset's path: "TOWER" loads UI/UIAssets/UI_ICON_TOWER. A new
    // race or type therefore needs an icon named to match.
    m_RaceIcon->SetSprite(Assets::Load<Sprite>(fmt::format("UI/UIAssets/UI_ICON_{}", race)));
    m_TypeIcon->SetSprite(Assets::Load<Sprite>(fmt::format("UI/UIAssets/UI_ICON_{}", type)));
}

// Of one without troops: what it is for counts more than who builds it.
void UI_Popup_ItemInfo::SetKindsOfBuilding(std::string_view techName, TroopRace race)
{
    bool isTower = BuildingDataManager::Instance()->IsTower(techName); // others are only called so
    // The first match wins: a real tower before any word in the name, then TREE before SILO, and
    // the race only when none fits.
    std::string_view kind = isTower  ? "TOWER"
        : Contains(techName, "TREE") ? "TREE"
        : Contains(techName, "SILO") ? "SILO"
                                     : EnumName(race);
    SetKinds(kind, "BUILDINGMISC");
    // Set either way, so that the text shows for towers alone.
    m_SecondaryEffectText->Object().SetActive(isTower);
}

void UI_Popup_ItemInfo::ShowTroopsOf(const std::string& building)
{
    size_t count = 0;
    // Matching troops take the slots in catalogue order. With 3 slots and 5 troops the first 3 are
    // shown; the test on count keeps the index within m_UnlockIcons.
    for (const auto& troop : TroopDataManager::Instance()->m_UnlockData)
        if (troop.m_UnlockBarrackRequiredTechnicalName == building && count < m_UnlockIcons.size())
            m_UnlockIcons[count++]->SetSprite(PrefabDataManager::Instance()->LoadTroopSprite(troop.m_TechnicalName));
    // Slots beyond the count are switched off with their parents: of 4 slots and 2 troops, 0 and 1
    // stay on, 2 and 3 go.
    for (size_t i = 0; i < m_UnlockIcons.size(); ++i)
        m_UnlockIcons[i]->Object().Parent()->SetActive(i < count);
    // Initialise for buildings reads this state to choose the icons.
    m_RelatedItemsGroup->SetActive(count > 0);
}
