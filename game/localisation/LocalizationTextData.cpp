/*
 * Holds the built-in text table and finds its rows by id. The index is built by the first search
 * and serves all later ones.
 */
#include "game/localisation/LocalizationTextData.h"
#include <unordered_map>

using namespace std::string_view_literals;

namespace {
constexpr LocalizationTextData s_Table[] = {
#include "generated/TextTable.inc"
};

// A name of blanks only gives an empty id, since npos + 1 is 0.
std::string_view IdOf(const LocalizationTextData& row)
{
    // One row's own name ends in a blank, which its id does not.
    return row.Default.substr(0, row.Default.find_last_not_of(' ') + 1);
}
}

std::span<const LocalizationTextData> LocalizationTextData::Table()
{
    return s_Table;
}

int LocalizationTextData::Find(std::string_view textId)
{
    static const auto rows = [] {
        std::unordered_map<std::string_view, int> rows;
        rows.reserve(std::size(s_Table));
        // If an id occurs twice, the first row wins, as emplace leaves an existing entry alone.
        for (int i = 0; i < int(std::size(s_Table)); ++i)
            rows.emplace(IdOf(s_Table[i]), i);
        return rows;
    }();
    auto found = rows.find(textId);
    return found == rows.end() ? -1 : found->second;
}
