#pragma once
#include "engine/assets/Assets.h"
#include "engine/base/Strings.h"
#include "game/core/ZimzimNumber.h"

// Reads a table of things that can be bought, one a line. A row that can't be read is logged and stays as an empty
// entry, so that entries keep the table's numbers.
template <class Row> std::vector<Row> ReadCatalogue(std::string_view table)
{
    std::vector<Row> rows;
    for (auto line : Split(table, "\n")) {
        auto cells = Split(line, ",\r");
        Row row;
        if (cells.size() != Row::CellCount || !row.PopulateData(cells)) {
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
    const ZimzimNumber& Get() const { return m_Price; }
    void Increment() { m_Price = m_Price * 3.5f; }

    // Step by step, since each step drops its fraction: so it agrees with the price that grew purchase by purchase.
    void Restart(int bought)
    {
        constexpr int Most = 100000; // a stored count beyond it is damaged
        m_Price = 1000;
        for (int i = 0; i <= std::clamp(bought, 0, Most); ++i)
            Increment();
    }

private:
    ZimzimNumber m_Price;
};
