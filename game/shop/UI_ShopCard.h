#pragma once
#include "game/shop/SeasonalShopProductData.h"
#include "game/ui/UI_Button.h"

struct ShopProductData;

// A card on a shelf of the gem shop. Its picture leads to more about the thing, its button to the purchase.
class UI_ShopCard : public Component {
protected:
    Fields Bound() override;
    void OnEnable() override;
    void AskToBuy(const std::string& name, Callback<> purchase, bool insufficientGems = false);

    virtual void ShowInfo() = 0;
    virtual void ShowPurchaseConfirmationPrompt() = 0;

    Ref<Image> m_IconImage;
    Ref<Text> m_TitleText;
    Ref<UI_Button> m_InfoButton, m_PurchaseButton;
};

// For gems.
class UI_SeasonalShopButton : public UI_ShopCard {
public:
    void Initialise(const SeasonalShopProductData& product);

private:
    void ShowInfo() override;
    void ShowPurchaseConfirmationPrompt() override;
    void PurchaseItem(SeasonalShopProductData product); // the card may show another one by the time of the answer

    SeasonalShopProductData m_ProductData;
};

// For pocket money.
class UI_ShopButton : public UI_ShopCard {
public:
    void Initialise(const ShopProductData& product);
    const std::string& ProductId() const;

private:
    Fields Bound() override;
    void ShowInfo() override;
    void ShowPurchaseConfirmationPrompt() override;
    void PurchaseItem(std::string productId);

    Ref<SceneObject> m_SaleIcon, m_Package, m_Tile; // gems lie free, troops on a tile
    Ref<Image> m_PackageIcon;
    Ref<Text> m_SaleText, m_PackageAmount;
    const ShopProductData* m_ProductData = nullptr; // of the catalogue, which stays for the whole run
};
