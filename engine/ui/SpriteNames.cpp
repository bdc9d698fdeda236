/*
 * Spreads the entries of the names file into a map once they are loaded, so that Find is a single
 * lookup.
 */
#include "engine/ui/SpriteNames.h"

DATA_ASSET(SpriteNames);

// "a-{b,c}" becomes "a-b" and "a-c".
static std::vector<std::string> Spread(const std::string& text)
{
    size_t open = text.find('{'), close = text.find('}');
    if (open == text.npos || close == text.npos)
        return { text };
    std::vector<std::string> all;
    // Running up to and including `close` keeps an empty last item: "a{b,}" gives "ab" and "a".
    for (size_t at = open + 1; at <= close;) {
        size_t end = std::min(text.find(',', at), close);
        all.push_back(text.substr(0, open) + text.substr(at, end - at) + text.substr(close + 1));
        at = end + 1;
    }
    return all;
}

Fields SpriteNames::Bound()
{
    return { FIELD(m_Entries), FIELD(m_Inline) };
}

void SpriteNames::OnLoaded()
{
    for (const Entry& entry : m_Entries) {
        auto names = Spread(entry.m_Name), icons = Spread(entry.m_Icon);
        // A shorter list of icons repeats its last one, so "HEAD_{A,B}" with "head" gives both
        // names the same icon. A later entry replaces an earlier one of the same name.
        for (size_t i = 0; i < names.size(); ++i)
            m_Icons[names[i]] = icons[std::min(i, icons.size() - 1)];
    }
}

std::string SpriteNames::Find(std::string_view path) const
{
    auto found = m_Icons.find(path);
    return found == m_Icons.end() ? "" : found->second;
}

std::string SpriteNames::Inline(int index) const
{
    return index >= 0 && index < int(m_Inline.size()) ? m_Inline[size_t(index)] : "";
}
