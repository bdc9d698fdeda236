#pragma once
#include "game/core/RewardTypeEnum.h"

enum class ShopCategoryEnum { NONE, GEMS, TROOPS, SEASONAL };

// Something that the store sells.
struct ShopProductData {
    RewardTypeEnum m_RewardType = RewardTypeEnum::NONE; // GEMS or TROOPS
    std::string m_ProductID;
    std::string m_Title, m_ShortDescription, m_Description; // ids of texts; the short one may be empty
    std::string m_Price; // as the player reads it
    bool m_IsOnSale = false;
    std::string m_SaleText; // id of a text
    std::string m_IconPath;
    std::string m_TechnicalName; // of the troop
    int m_Amount = 0;
};

struct ShopCategoryData {
    ShopCategoryEnum m_CategoryName = ShopCategoryEnum::NONE;
    std::vector<ShopProductData> m_Products;
};

// What there is to buy in the store, by category: gems, troops, and the troop of each season.
class ShopProductsDataManager {
public:
    static void InitData();
    // Null for an unknown product.
    static const ShopProductData* GetShopProductData(std::string_view productId);

    static inline std::vector<ShopCategoryData> m_ShopCategoryList;
};
