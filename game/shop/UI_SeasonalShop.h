#pragma once
#include "game/shop/SeasonalShopProductData.h"
#include "game/shop/UI_ShopRail.h"
#include "game/ui/RowList.h"

struct ShopProductData;

// The build menu's gem shop: troops and buildings for gems, and gems for pocket money.
class UI_SeasonalShop : public Component {
public:
    enum Page { TROOPS, BUILDINGS, PACKAGES };

    void OnTapGemButton(int index); // a page
    void RemoveStarterPack(); // it is sold once
    void LoadPackages(); // again

private:
    struct Shelf {
        std::string_view heading;
        size_t first = 0, count = 0; // products
    };

    Fields Bound() override;
    void OnAwake() override;
    void OnEnable() override;

    void ShowPage();
    void AddShelves(std::string_view headingId, size_t first, size_t end);
    void FillShelf(SceneObject& row, int index);
    Routine WatchStore();
    static void DealCards(const RowList& list);
    Routine TakeAway(Ref<SceneObject> card);

    Ref<TextAsset> m_SeasonalShopData;
    Ref<UI_ShopRail> m_Rail;
    Ref<RowList> m_List, m_PackagesList;
    Ref<Text> m_LoadingText;
    Ref<SceneObject> m_NoInternet;

    int m_CurrentIndex = TROOPS;
    std::vector<SeasonalShopProductData> m_Products[2]; // troops and buildings, in the table's order
    std::vector<const ShopProductData*> m_Packages;
    std::vector<Shelf> m_Shelves; // of the page that is shown
};
