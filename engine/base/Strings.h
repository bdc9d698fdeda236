#pragma once
#include <charconv>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The pieces of a text between any of the separators; empty ones are dropped.
std::vector<std::string_view> Split(std::string_view text, std::string_view separators);
// The same with the empty ones in their places.
std::vector<std::string_view> SplitAll(std::string_view text, std::string_view separators);

inline bool Contains(std::string_view text, std::string_view part)
{
    return text.find(part) != text.npos;
}
std::string_view Trim(std::string_view text); // without the blanks around it
void ReplaceAll(std::string& text, std::string_view what, std::string_view with);

// The letter of UTF-8 that begins there, and goes on to the next one; damaged bytes become question marks.
char32_t NextLetter(std::string_view text, size_t& at);

// In capitals, Latin and Cyrillic letters.
std::string ToUpper(std::string_view text);

// Two lower-case digits a byte.
std::string ToHex(std::string_view bytes);

// A whole text that is a number of this type and nothing else.
template <class T> std::optional<T> ToNumber(std::string_view text)
{
    T number {};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}
inline std::optional<int> ToInt(std::string_view text)
{
    return ToNumber<int>(text);
}
