/*
 * Turns a tab-separated sheet of texts into generated source. ReadSheet collects two matching
 * pieces, the cases that map an id to a number and the initialisers that stand at that number.
 * OnStart writes them to a preview file in any event, and puts them into the template only if no
 * id came twice.
 */
#include "game/tools/LocalizationTextConverter.h"
#include "engine/base/Strings.h"
#include "engine/platform/Services.h"
#include "game/tools/ToolFile.h"
#include <set>

COMPONENT(LocalizationTextConverter);

namespace {
// All cells from the id on, and as many empty texts as there are columns missing.
std::string Initialiser(const std::vector<std::string_view>& cells)
{
    // Counts the first cell, which isn't written, so a row yields at least ten arguments: with 4
    // cells, three texts and seven times string.Empty. Longer rows keep all their cells.
    constexpr size_t Columns = 11;
    std::string line = "new LocalizationTextData(";
    for (size_t i = 1; i < cells.size(); ++i) {
        std::string cell(cells[i]);
        ReplaceAll(cell, "\"", "\\\"");
        line += fmt::format("{}\"{}\"", i > 1 ? "," : "", cell);
    }
    for (size_t i = cells.size(); i < Columns; ++i)
        line += ",string.Empty";
    return line + "),\n";
}
}

void LocalizationTextConverter::OnStart()
{
    bool isGood = ReadSheet();
    std::string preview = m_Cases;
    // After a duplicate the preview holds just the cases gathered up to it, without the array.
    if (isGood)
        preview += "public static LocalizationTextData[] m_LocalizationData = {\n" + m_Texts + "}\n";
    WriteToolFile(Services::The().m_Folders.data / "localizationtest.txt", preview);
    if (isGood)
        WriteFile(m_Cases, m_Texts);
}

// False where two texts have the same id.
bool LocalizationTextConverter::ReadSheet()
{
    std::set<std::string> ids;
    // row counts the lines for the log, number only the rows taken over. The third one taken gets
    // "return 2" and is also the third entry in m_Texts; both must grow together or ids would
    // point at wrong texts.
    int row = -1, number = 0;
    for (std::string_view line : Split(m_OriginalLocalizationData->m_Text, "\n")) {
        auto cells = SplitAll(line, "\t\r");
        ++row;
        // Only rows marked with "1" are exported; headings and others are passed over.
        if (cells[0] != "1")
            continue;
        if (cells.size() < 2) {
            Log::Error("Row {} has no textID", row);
            continue;
        }
        std::string id(cells[1]);
        // Ids are compared and written as cases without spaces, so "MENU A" and "MENUA" count as
        // the same. The initialiser still gets the cell as it stands.
        std::erase(id, ' ');
        if (!ids.insert(id).second) {
            Log::Error("Duplicate textID found for: {} at row: {}", id, row);
            Log::Error("Write to file failed. Please decide which textID you'd want to use and remove the unnecessary "
                       "one.");
            return false;
        }
        if (id.empty())
            continue;
        m_Cases += fmt::format("case \"{}\": return {};\n", id, number++);
        m_Texts += Initialiser(cells);
    }
    return true;
}

// Empty where there is none.
std::string LocalizationTextConverter::ReadTemplate() const
{
    auto file = Services::The().m_Folders.data / "template.txt";
    if (!std::filesystem::exists(file))
        Log::Error("[ReadTemplate] unable to find template.txt at persistent data path.");
    std::string text = Assets::ReadFile(file);
    ReplaceAll(text, "\r\n", "\n");
    // Ends any template with a line break but leaves an empty one empty, since WriteFile takes
    // that as the sign to stop.
    return text.empty() || text.ends_with('\n') ? text : text + "\n";
}

void LocalizationTextConverter::WriteFile(const std::string& cases, const std::string& localisationText) const
{
    std::string text = ReadTemplate();
    if (text.empty())
        return;
    // Cases go in first, so a marker that happened to stand in the translated texts as
    // <INSERT_CASE> isn't replaced.
    ReplaceAll(text, "<INSERT_CASE>", cases);
    ReplaceAll(text, "<INSERT_TEXT>", localisationText);
    if (WriteToolFile(Services::The().m_Folders.data / "Global_Localisation.cpp", text + "\n"))
        Log::Info("[WriteFile] FINISH.");
}
