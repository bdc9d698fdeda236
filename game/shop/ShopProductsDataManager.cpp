/*
 * Reads the three tables of store products into one static list, grouped by category. InitData has
 * to run before a lookup can find anything; ShopManager calls it first, then writes the store's
 * prices into the same entries. A broken row or a table that fails to load is logged, and the
 * others are still read.
 */
#include "game/shop/ShopProductsDataManager.h"
#include "engine/assets/Assets.h"
#include "engine/base/Names.h"
#include "engine/base/Strings.h"

namespace {

// A row with fewer cells, or with a kind or an amount that nobody knows, is left out.
std::optional<ShopProductData> ReadProduct(std::string_view line)
{
    auto cells = SplitAll(line, "\t"); // the third names it in the stores of telephones
    auto kind = EnumFromName<RewardTypeEnum>(cells[0]);
    // Cell 11 is the last one read, so 12 cells are enough for the lines below. A short row gets
    // no amount and fails the same test as a bad number.
    auto amount = cells.size() < 12 ? std::nullopt : ToInt(cells[11]);
    if (!kind || !amount)
        return {};
    auto text = [&](size_t cell) { return std::string(cells[cell]); };
    return ShopProductData { .m_RewardType = *kind,
        .m_ProductID = text(1),
        .m_Title = text(3),
        .m_ShortDescription = text(4),
        .m_Description = text(5),
        .m_Price = text(6),
        .m_IsOnSale = cells[7] == "true",
        .m_SaleText = text(8),
        .m_IconPath = text(9),
        .m_TechnicalName = text(10),
        .m_Amount = *amount };
}

}

void ShopProductsDataManager::InitData()
{
    // A second call starts afresh instead of doubling the categories. Pointers from
    // GetShopProductData end here.
    m_ShopCategoryList.clear();
    for (auto [category, table] : { std::pair(ShopCategoryEnum::GEMS, "Shop/store-gems"),
             std::pair(ShopCategoryEnum::TROOPS, "Shop/store-troops"),
             std::pair(ShopCategoryEnum::SEASONAL, "Shop/store-seasonal") }) {
        auto file = Assets::Load<TextAsset>(table);
        if (!file) {
            Log::Error("Failed to load {} Shop Data!", EnumName(category));
            continue;
        }
        // Added after the load has succeeded, so a missing table leaves no empty category behind.
        auto& products = m_ShopCategoryList.emplace_back(category).m_Products;
        auto lines = Split(file->m_Text, "\r\n");
        for (size_t i = 1; i < lines.size(); ++i) // the first one names the columns
            if (auto product = ReadProduct(lines[i]))
                products.push_back(std::move(*product));
            else
                Log::Error("[ShopProductData] {} has a row that nobody can read: {}", table, lines[i]);
    }
}

const ShopProductData* ShopProductsDataManager::GetShopProductData(std::string_view productId)
{
    // If an id stands in several rows, the first one wins.
    for (const auto& category : m_ShopCategoryList)
        for (const auto& product : category.m_Products)
            if (product.m_ProductID == productId)
                return &product;
    return nullptr;
}
