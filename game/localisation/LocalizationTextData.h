#pragma once
#include <span>
#include <string_view>

// One row of the built-in text table, made by the build from the phrases in data/Texts. A missing translation is empty.
struct LocalizationTextData {
    std::string_view Default; // the text id as the table holds it
    std::string_view EN, JA, ZH, ZHTW, KO, ID, TH, RU, MS;

    static std::span<const LocalizationTextData> Table();
    // The row of a text id, or -1.
    static int Find(std::string_view textId);
};
