#include "engine/math/Colour.h"
#include <charconv>

std::optional<Colour> Colour::Parse(std::string_view text)
{
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9))
        return {};
    unsigned value = 0;
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
    if (error != std::errc() || end != text.data() + text.size())
        return {};
    if (text.size() == 7)
        value = value << 8 | 0xFF;
    return Bytes(value >> 24, value >> 16 & 0xFF, value >> 8 & 0xFF, value & 0xFF);
}
