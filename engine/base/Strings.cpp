#include "engine/base/Strings.h"
#include <fmt/format.h>

std::vector<std::string_view> Split(std::string_view text, std::string_view separators)
{
    std::vector<std::string_view> pieces;
    while (!text.empty()) {
        auto end = text.find_first_of(separators);
        if (end > 0)
            pieces.push_back(text.substr(0, end));
        text = end == text.npos ? std::string_view() : text.substr(end + 1);
    }
    return pieces;
}

std::vector<std::string_view> SplitAll(std::string_view text, std::string_view separators)
{
    std::vector<std::string_view> pieces;
    while (true) {
        auto end = text.find_first_of(separators);
        pieces.push_back(text.substr(0, end));
        if (end == text.npos)
            return pieces;
        text.remove_prefix(end + 1);
    }
}

std::string_view Trim(std::string_view text)
{
    constexpr std::string_view Blanks = " \t\r\n";
    size_t first = text.find_first_not_of(Blanks);
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(Blanks) - first + 1);
}

void ReplaceAll(std::string& text, std::string_view what, std::string_view with)
{
    for (size_t at = 0; (at = text.find(what, at)) != text.npos; at += with.size())
        text.replace(at, what.size(), with);
}

char32_t NextLetter(std::string_view text, size_t& at)
{
    auto first = (unsigned char)text[at++];
    if (first < 0x80)
        return first;
    if (first < 0xC0)
        return '?';
    int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    char32_t letter = first & (0x3F >> more);
    for (; more > 0; --more) {
        if (at >= text.size() || (text[at] & 0xC0) != 0x80)
            return '?';
        letter = letter << 6 | (text[at++] & 0x3F);
    }
    return letter;
}

std::string ToUpper(std::string_view text)
{
    std::string upper(text);
    for (size_t i = 0; i < upper.size(); ++i) {
        auto letter = uint8_t(upper[i]);
        auto next = i + 1 < upper.size() ? uint8_t(upper[i + 1]) : uint8_t(0);
        if (letter >= 'a' && letter <= 'z')
            upper[i] = char(letter - 0x20);
        else if (letter == 0xD0 && next >= 0xB0) // а to п
            upper[i + 1] = char(next - 0x20);
        else if (letter == 0xD1 && next >= 0x80 && next <= 0x8F) // р to я
            upper[i] = char(0xD0), upper[i + 1] = char(next + 0x20);
    }
    return upper;
}

std::string ToHex(std::string_view bytes)
{
    std::string digits;
    for (char byte : bytes)
        digits += fmt::format("{:02x}", uint8_t(byte));
    return digits;
}
