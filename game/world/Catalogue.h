#pragma once
#include "engine/assets/Assets.h"
#include "engine/base/Strings.h"
#include "game/core/Singleton.h"
#include "game/core/ZimzimNumber.h"

// Reads a table of things that can be bought, one a line. A row that can't be read is logged and stays as an empty
// entry, so that entries keep the table's numbers.
template <class Row> std::vector<Row> ReadCatalogue(std::string_view table)
{
    std::vector<Row> rows;
    for (auto line : Split(table, "\n")) {
        auto cells = Split(line, ",\r");
        Row row;
        if (cells.size() < Row::CellCount || !row.PopulateData(cells)) {
            Log::Error("[{}] {}", TypeName<Row>(), line);
            row = {};
        }
        rows.push_back(std::move(row));
    }
    return rows;
}

// What the next building or the next troop costs: one price for all kinds, that grows with each purchase.
class NextPrice {
public:
    Fields Bound() { return { FIELD(m_First), FIELD(m_Growth) }; }

    const ZimzimNumber& Get() const { return m_Price; }
    void Increment() { m_Price = m_Price * m_Growth; }

    // Step by step, since each step drops its fraction: so it agrees with the price that grew purchase by purchase.
    void Restart(int bought)
    {
        constexpr int Most = 100000; // a stored count beyond it is damaged
        m_Price = m_First;
        for (int i = 0; i < std::clamp(bought, 0, Most); ++i)
            Increment();
    }

private:
    ZimzimNumber m_First = 3500;
    float m_Growth = 3.5f; // from one purchase to the next
    ZimzimNumber m_Price;
};

// Base of the managers of buildings and troops: what there is, what kind each is, and what the next one costs.
template <class Manager, class Row> class Catalogue : public Singleton<Manager> {
public:
    // The table's row, or null: gem and seasonal items may have none.
    const Row* FindRow(std::string_view techName) const
    {
        auto found = std::ranges::find(m_UnlockData, techName, &Row::m_TechnicalName);
        return found == m_UnlockData.end() || techName.empty() ? nullptr : &*found;
    }
    bool IsGemItem(std::string_view techName) const { return std::ranges::count(m_GemItems, techName) > 0; }
    bool IsSeasonalItem(std::string_view techName) const { return std::ranges::count(m_SeasonalItems, techName) > 0; }

    void IncrementUpgradeCost() { m_UpgradeCost.Increment(); }

    std::vector<Row> m_UnlockData; // in the table's order; a bad row leaves an empty entry
    std::vector<std::string> m_GemItems, m_SeasonalItems;

protected:
    Fields Bound() override { return { FIELD(m_GemItems), FIELD(m_UpgradeCost) }; }

    NextPrice m_UpgradeCost;
};
