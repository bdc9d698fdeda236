#pragma once
#include "game/core/RewardTypeEnum.h"
#include <string>

// A troop or building that the gem shop sells for gems.
struct SeasonalShopProductData {
    std::string m_ProductID; // technical name
    RewardTypeEnum m_ProductType = RewardTypeEnum::TROOPS; // or BUILDINGS
    int m_Price = 0;

    bool operator==(const SeasonalShopProductData&) const = default;
};
