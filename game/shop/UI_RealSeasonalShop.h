#pragma once
#include "game/shop/RealSeasonalShopItemList.h"
#include "game/ui/RowList.h"
#include "game/ui/UI_Button.h"

struct ShopProductData;

// The shop of the season in force: troops and houses for its money, and that money for gems.
class UI_RealSeasonalShop : public Component {
public:
    enum Tab { TROOPS, BUILDINGS, PACKAGES };

    void Init();
    void OnTabPressed(int tab);

private:
    using Items = std::vector<const RealSeasonalShopItemData*>;

    Fields Bound() override;
    void OnEnable() override;

    void Decorate();
    static Items InOrder(const std::vector<RealSeasonalShopItemData>& items);
    void ShowTab(int tab);
    void FillItem(SceneObject& row, int index);
    void FillPackages(SceneObject& row, int index); // two a row
    void Refresh();
    void ShowMoney(float amount);
    void MakeRoom();

    std::vector<Ref<UI_Button>> m_Tabs;
    Ref<Image> m_TopDecoration, m_LeftDecoration, m_RightDecoration;
    Ref<Image> m_LeftThemeIcon, m_RightThemeIcon, m_SeasonalCurrency;
    Ref<Text> m_FestiveAmountText, m_JoyfulAmountText; // owned of the season's first and second theme
    Ref<Text> m_TitleText, m_SeasonalCurrencyDisplayText, m_GemDisplayText;
    Ref<RowList> m_List, m_PackageList;

    int m_Tab = BUILDINGS;
    Items m_Items[2]; // troops and houses. They keep their places until the shop is opened again
    const ShopProductData* m_PremiumTroop = nullptr; // over all others
    int m_ShownMoney = 0;
};
