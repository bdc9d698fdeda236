#pragma once
#include <array>
#include <optional>
#include <string_view>
#include <type_traits>

// Names of types, members and enum values, read off the compiler, so that no table has to repeat them.

template <class T> consteval std::string_view TypeName() // without its namespaces
{
    std::string_view text = __PRETTY_FUNCTION__; // "... [T = Some::Name]"
    auto start = text.find("T = ") + 4;
    text = text.substr(start, text.rfind(']') - start);
    auto colon = text.rfind(':', text.find('<'));
    return colon == text.npos ? text : text.substr(colon + 1);
}

template <auto Value> consteval std::string_view ValueName()
{
    std::string_view text = __PRETTY_FUNCTION__; // "... [Value = &UI_Popup::Close]" or "... [Value = Colour::RED]"
    auto start = text.find("Value = ") + 8;
    text = text.substr(start, text.rfind(']') - start);
    return text.starts_with('&') ? text.substr(1) : text;
}

// Enums whose values lie in 0..127 (and -1). Others have no names here.
template <class E>
    requires std::is_enum_v<E>
struct EnumNames {
    static constexpr int Lowest = -1, Count = 129;

    static constexpr auto Make()
    {
        return []<int... I>(std::integer_sequence<int, I...>) {
            return std::array<std::string_view, Count> { NameOf<E(I + Lowest)>()... };
        }(std::make_integer_sequence<int, Count>());
    }
    template <E Value> static constexpr std::string_view NameOf()
    {
        auto name = ValueName<Value>();
        name = name.substr(name.rfind(':') + 1);
        return name.find(')') == name.npos ? name : std::string_view(); // "(Colour)7": no member has this value
    }
    static constexpr std::array<std::string_view, Count> All = Make();
};

// "" for a value without a name.
template <class E> constexpr std::string_view EnumName(E value)
{
    int index = int(value) - EnumNames<E>::Lowest;
    return index < 0 || index >= EnumNames<E>::Count ? std::string_view() : EnumNames<E>::All[index];
}

template <class E> constexpr std::optional<E> EnumFromName(std::string_view name)
{
    for (int i = 0; i < EnumNames<E>::Count; ++i)
        if (!name.empty() && EnumNames<E>::All[i] == name)
            return E(i + EnumNames<E>::Lowest);
    return {};
}
