#pragma once
#include "game/shop/RealSeasonalShopItemList.h"
#include "game/shop/UI_ShopCard.h"

struct ShopProductData;

// A troop or house in the season's shop. Over its button stands what bars it.
class UI_RealSeasonalShop_ItemBar : public UI_ShopCard {
public:
    void Init(const RealSeasonalShopItemData& item); // for the season's money
    void Init(const ShopProductData& product); // the season's premium troop, from the store

private:
    Fields Bound() override;
    void Show(const RealSeasonalShopItemData& item, const std::string& locked); // "": it can be bought
    void ShowInfo() override;
    void ShowPurchaseConfirmationPrompt() override;
    // The row may show something else by the time of the answer.
    void PurchaseItem(RealSeasonalShopItemData item);
    void PurchasePremiumItem(std::string productId);
    bool CanPay(const RealSeasonalShopItemData& item); // or offers more of the season's money
    void ShowPackages();

    Ref<Text> m_BuyText, m_ItemThemeText;
    Ref<Image> m_ThemeIcon, m_Tile;
    std::vector<Ref<Sprite>> m_Tiles; // without a theme, of the season's first, of its second
    Ref<SceneObject> m_Theme, m_Premium;
    RealSeasonalShopItemData m_ItemData;
    std::string m_ProductId; // of the store; "" for all that costs the season's money
};

// The season's money, for gems.
class UI_RealSeasonalPackage_ItemBar : public UI_ShopCard {
public:
    void Init(const RealSeasonalShopItemData& package);

private:
    Fields Bound() override;
    void ShowInfo() override;
    void ShowPurchaseConfirmationPrompt() override;
    void PurchaseItem(RealSeasonalShopItemData package);

    Ref<Text> m_PackageAmountText;
    Ref<Image> m_SeasonalCurrencyIcon;
    RealSeasonalShopItemData m_ItemData;
};
