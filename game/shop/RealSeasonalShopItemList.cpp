/*
 * Turns the text of a season's shop table into three lists of items: packages, troops and
 * buildings. Both readers skip the first line, check a row's length and price before they use its
 * cells, and put the item into the list that ListOf picks. The old form is sorted by cost on the
 * way in; the new one keeps the order of its rows and can also hold two settings. A row that fails
 * the check is logged and left out, and reading goes on.
 */
#include "game/shop/RealSeasonalShopItemList.h"
#include "engine/base/Log.h"
#include "engine/base/Names.h"
#include "engine/base/Strings.h"

namespace {

// "-" stands for none.
template <class E> E Read(std::string_view cell)
{
    if (cell == "-")
        return E::NONE;
    std::string name(cell);
    // Enum names have no spaces, so the cell "JOYFUL ITEMS" finds JOYFULITEMS.
    std::erase(name, ' ');
    if (auto value = EnumFromName<E>(name))
        return *value;
    // An unknown name doesn't cost the row: the item stays, with NONE in this place.
    Log::Error("Unknown {}! {}", TypeName<E>(), cell);
    return E::NONE;
}

// Without a price it would be free.
bool IsItem(const std::vector<std::string_view>& cells, size_t count, size_t price)
{
    // The length is tested first, as a short row has no cell at the index of the price. A price
    // that is no number counts as 0 and fails too.
    return cells.size() >= count && ToInt(cells[price]).value_or(0) > 0;
}

int ReadNumber(std::string_view cell)
{
    auto number = ToInt(cell);
    if (!number)
        Log::Error("[RealSeasonalShopItemList] {} is no number", cell);
    return number.value_or(0);
}

std::string ReadName(std::string_view cell)
{
    return cell == "-" ? std::string() : std::string(cell);
}

}

std::vector<RealSeasonalShopItemData>& RealSeasonalShopItemList::ListOf(SeasonalShopItemType type)
{
    return type == SeasonalShopItemType::TROOP   ? m_TroopList
        : type == SeasonalShopItemType::BUILDING ? m_BuildingList
                                                 : m_PackageList;
}

RealSeasonalShopItemList RealSeasonalShopItemList::ReadOldTable(std::string_view table)
{
    using enum SeasonalShopItemType;
    RealSeasonalShopItemList shop;
    auto lines = Split(table, "\r\n");
    for (size_t i = 1; i < lines.size(); ++i) { // the first one names the columns
        auto cells = Split(lines[i], "\t");
        if (!IsItem(cells, 17, 15)) {
            Log::Error("[RealSeasonalShopItemList] {}", lines[i]);
            continue;
        }
        // Either cell can mark a row as seasonal: the third makes it a package, the fifteenth a
        // troop or building of the season. Rows without the mark are passed over without a log.
        if (cells[2] != "SEASONAL" && cells[14] != "SEASONAL")
            continue;
        auto race = RaceOf(cells[3]);
        RealSeasonalShopItemData item { .m_ItemType = cells[2] == "SEASONAL" ? PACKAGE
                : cells[2] == "TROOPS"                                       ? TROOP
                                                                             : BUILDING,
            .m_TechName = std::string(cells[7]),
            .m_Cost = ReadNumber(cells[15]),
            .m_Quantity = ReadNumber(cells[10]),
            .m_Theme = Read<SeasonTheme>(cells[16]),
            .m_TroopRace = race == TroopRace::Unset ? TroopRace::ALL : race,
            .m_Requirement = Read<UnlockRequirement>(cells[11]),
            .m_RequirementAmount = ReadNumber(cells[12]),
            .m_RequiredTechnicalName = ReadName(cells[13]),
            .m_IsGround = cells[5] == "GROUND" };
        auto& list = shop.ListOf(item.m_ItemType);
        // Finds the first item that costs more, so the list stays sorted and equal costs keep the
        // order of the table: with 20, 50, 80 in it, another 50 goes in before the 80.
        auto dearer = std::ranges::upper_bound(list, item.m_Cost, {}, &RealSeasonalShopItemData::m_Cost);
        list.insert(dearer, std::move(item));
    }
    return shop;
}

RealSeasonalShopItemList RealSeasonalShopItemList::ReadTable(std::string_view table)
{
    RealSeasonalShopItemList shop;
    auto lines = Split(table, "\r\n");
    for (size_t i = 1; i < lines.size(); ++i) {
        auto cells = Split(lines[i], "\t");
        // A row of two cells is a setting, and a later one replaces an earlier one. Other rows
        // need 12 cells, a price above 0 in the fourth and a known type in the first, or they end
        // in the log.
        if (cells.size() == 2 && cells[0] == "KEY")
            shop.m_SearchSeasonKey = cells[1];
        else if (cells.size() == 2 && cells[0] == "PREMIUM")
            shop.m_PremiumTroopTechnicalName = cells[1];
        else if (auto type = EnumFromName<SeasonalShopItemType>(IsItem(cells, 12, 3) ? cells[0] : ""))
            shop.ListOf(*type).push_back({ .m_ItemType = *type,
                .m_TechName = std::string(cells[1]),
                .m_Cost = ReadNumber(cells[3]),
                .m_Quantity = ReadNumber(cells[4]),
                .m_Theme = Read<SeasonTheme>(cells[5]),
                .m_TroopRace = EnumFromName<TroopRace>(cells[6]).value_or(TroopRace::ALL),
                .m_Requirement = Read<UnlockRequirement>(cells[7]),
                .m_RequirementAmount = ReadNumber(cells[8]),
                .m_RequiredTechnicalName = ReadName(cells[9]),
                .m_IsGround = cells[10] == "true",
                .m_UnlockTheme = Read<SeasonTheme>(cells[11]) });
        else
            Log::Error("[RealSeasonalShopItemList] {}", lines[i]);
    }
    return shop;
}
