#include "game/tools/UniqueFontParser.h"
#include "engine/base/Strings.h"
#include "engine/platform/Services.h"
#include "game/tools/ToolFile.h"
#include <set>

COMPONENT(UniqueFontParser);

std::vector<std::string_view> UniqueFontParser::FindCharacters(std::string_view text)
{
    std::vector<std::string_view> characters;
    std::set<std::string_view> known { "\t", "\n", "\r" };
    for (size_t at = 0, end = 0; at < text.size(); at = end) {
        NextLetter(text, end);
        auto character = text.substr(at, end - at);
        if (known.insert(character).second)
            characters.push_back(character);
    }
    return characters;
}

void UniqueFontParser::OnStart()
{
    auto characters = FindCharacters(m_FileToConvert->m_Text);
    Log::Warning("Total Unique Characters : {}", characters.size());
    WriteToolFile(
        Services::The().m_Folders.data / "uniqueFontChartest.txt", fmt::format("{}", fmt::join(characters, "")));
}
