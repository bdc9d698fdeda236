#pragma once
#include "game/ui/UI_Button.h"

class FacilityData;
struct BuildingUnlockData;
struct SeasonalShopProductData;
struct ShopProductData;
struct RealSeasonalShopItemData;
struct TroopTemplate;
struct TroopUnlockData;
enum class TroopRace;

// The card of a building or troop: what it is, what it brings, and whom it houses.
class UI_Popup_ItemInfo : public Component {
public:
    void Initialise(const BuildingUnlockData& building);
    void Initialise(const TroopUnlockData& troop);
    void Initialise(const SeasonalShopProductData& product); // of the gem shop
    void Initialise(const ShopProductData& product); // of the store
    void Initialise(const RealSeasonalShopItemData& item); // of the season's shop
    void Initialise(Ref<Sprite> sprite, const std::string& title, int amount, Ref<Sprite> currencyIcon);
    void Initialise(const TroopTemplate& troop);
    void Initialise(const FacilityData& facility);
    void InitialisePrestige(const std::string& name);

private:
    Fields Bound() override;
    void ShowItem(const std::string& techName, Ref<Sprite> icon, bool isTroop, bool isForGems = false);
    void SetKinds(std::string_view race, std::string_view type); // names of icons
    void SetKindsOfBuilding(std::string_view techName, TroopRace race);
    void ShowTroopsOf(const std::string& building);
    void ShowTitle(std::string_view title); // and nothing else
    void HideDetails();

    Ref<Text> m_ItemName, m_ItemDescription, m_PKGAKGText, m_PKGAKGMultiplier, m_SecondaryEffectText;
    Ref<Image> m_ItemIcon, m_RaceIcon, m_TypeIcon, m_SeasonalIcon, m_BonusIcon;
    Ref<SceneObject> m_RelatedItemsGroup, m_ItemBonusGroup;
    std::vector<Ref<Image>> m_UnlockIcons; // troops beyond the last one are not shown
};
