#pragma once
#include "engine/base/Names.h"
#include "engine/base/Strings.h"
#include "game/core/ZimzimNumber.h"
#include "game/player/Preference.h"
#include "game/player/SocialNetworkEnum.h"
#include <functional>

// What is saved of the player stands in lists, a line for each value:
//
//     constexpr auto SavedSparks = [](auto& player, auto& each) {
//         each(player.m_AvailablePrestigeCurrency, Store().m_AvailablePrestigeCurrency);
//
// Loading, saving, the copy's text and its reading all follow from the list: they are the four things below that can be
// done with each value. In the text the values are words, in the order of their lines. What may be empty or have
// blanks, such as the player's name, is no word: it has no line, and goes with the copy as a preference. Other lines:
//
//     each.Kept(stored)        the device keeps this value by itself
//     each.Kept(field, stored) ... and a record has it only where it was read from a copy
//     each.Word(field)         stands in the text only: what the next values belong to
//     each.Word(field, now)    ... and is written as it is now, whatever the record says
//     each.Together(2)         a newer version has added the next two at once: a text has both or neither
//     each.List(all, 3, "|", visit)  visits each entry, which has three words and this behind it

// What a stored number may be. Any other is damage, and the nearest one counts.
struct Range {
    int least = 0, most = std::numeric_limits<int>::max();

    template <class T> void Mend(T& field) const
    {
        if constexpr (std::is_same_v<T, int>)
            field = std::clamp(field, least, most);
    }
};
constexpr Range Zeros { 0, 1998 }; // about where the names of amounts end

inline ZimzimNumber Amount(const std::string& digits, int zeros)
{
    ZimzimNumber amount(digits, zeros);
    return amount.HasErrors() ? 0 : amount;
}

// Where the device keeps a value: a preference, or whatever two calls read and write.
template <auto Getter, auto Setter> struct Calls {
    auto Get() const { return Getter(); }
    template <class T> void Set(const T& value) const { Setter(value); }
};
template <class T> Preference<T>* PlaceOf(Preference<T>& preference)
{
    return &preference;
}
template <class T> Preference<T>* PlaceOf(Preference<T>* preference) // null for an id that this version does not know
{
    return preference;
}
template <auto Getter, auto Setter> std::optional<Calls<Getter, Setter>> PlaceOf(Calls<Getter, Setter> calls)
{
    return calls;
}

template <class All, class Visit> void VisitAll(All& all, Visit visit)
{
    int index = 0;
    for (auto& each : all)
        if constexpr (requires { each.second; }) // of a map: its keys stand in the entries, too
            visit(each.second, index++);
        else
            visit(each, index++);
}

template <class All> auto NewEntry(const All&)
{
    if constexpr (requires { typename All::mapped_type; })
        return typename All::mapped_type();
    else
        return typename All::value_type();
}

class NoText {
public:
    template <class... Args> void Kept(Args&&...) {}
    template <class... Args> void Word(Args&&...) {}
    void Together(size_t) {}
    template <class All, class Visit> void List(All& all, size_t, std::string_view, Visit visit)
    {
        VisitAll(all, visit);
    }
};

class FromDevice : public NoText {
public:
    template <class T, class Stored> void operator()(T& field, Stored&& stored, Range range = {})
    {
        if (auto place = PlaceOf(stored))
            field = place->Get();
        range.Mend(field);
    }
    template <class Value, class Exponent> void operator()(ZimzimNumber& amount, Value&& value, Exponent&& exponent)
    {
        std::string digits = "0";
        int zeros = 0;
        (*this)(digits, value);
        (*this)(zeros, exponent, Zeros);
        amount = Amount(digits, zeros);
    }
};

class ToDevice : public NoText {
public:
    template <class T, class Stored> void operator()(const T& field, Stored&& stored, Range = {})
    {
        if (auto place = PlaceOf(stored))
            place->Set(field);
    }
    template <class Value, class Exponent>
    void operator()(const ZimzimNumber& amount, Value&& value, Exponent&& exponent)
    {
        (*this)(amount.GetValueString(), value);
        (*this)(amount.GetExponent(), exponent);
    }
};

class ToText {
public:
    explicit ToText(char separator)
        : m_Separator(separator)
    {
    }
    const std::string& Text() const { return m_Text; }

    template <class T, class Stored> void operator()(const T& field, Stored&&, Range = {}) { Add(field); }
    template <class Value, class Exponent> void operator()(const ZimzimNumber& amount, Value&&, Exponent&&)
    {
        Add(amount.GetValueString());
        Add(amount.GetExponent());
    }
    template <class T, class Stored> void Kept(const T&, Stored&& stored, std::string_view none = "")
    {
        std::string word = Written(T(PlaceOf(stored)->Get()));
        Add(word.empty() ? std::string(none) : word); // an empty word would move those behind it
    }
    template <class Stored> void Kept(Stored&& stored) { Add(PlaceOf(stored)->Get()); }
    template <class T> void Word(const T& word) { Add(word); }
    void Word(const std::string&, std::string_view now) { Add(now); }
    void Together(size_t) {}
    template <class All, class Visit> void List(const All& all, size_t, std::string_view end, Visit visit)
    {
        VisitAll(all, [&](const auto& each, int index) {
            visit(each, index);
            m_Text += end;
            m_IsBehindWord &= end.empty();
        });
    }

private:
    template <class T> static std::string Written(const T& value)
    {
        if constexpr (std::is_same_v<T, double>)
            return fmt::format("{:.15g}", value);
        else if constexpr (std::is_same_v<T, SocialNetworkEnum>)
            return std::string(EnumName(value));
        else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
            return std::to_string(int(value));
        else
            return std::string(value);
    }
    template <class T> void Add(const T& value)
    {
        if (m_IsBehindWord)
            m_Text += m_Separator;
        m_Text += Written(value);
        m_IsBehindWord = true;
    }

    const char m_Separator;
    std::string m_Text;
    bool m_IsBehindWord = false;
};

// A text of an older version ends early. One in which a number isn't one is damaged.
class FromText {
public:
    static constexpr const char* Blanks = " (),|\r\n";

    explicit FromText(std::string_view text, std::string_view separators = Blanks)
        : m_Words(Split(text, separators))
    {
    }
    size_t Left() const { return m_Words.size() - m_Next; }
    bool IsGood() const { return m_IsGood; }
    // Puts what was read onto the device, from where the next start takes it.
    std::function<void()> Values() const
    {
        return [all = m_Values] {
            for (const auto& store : all)
                store();
        };
    }

    template <class T, class Stored> void operator()(T& field, Stored&& stored, Range range = {})
    {
        if (!Read(field))
            return;
        range.Mend(field);
        m_Values.push_back([place = PlaceOf(stored), field] {
            if (place)
                place->Set(field);
        });
    }
    template <class Value, class Exponent> void operator()(ZimzimNumber& amount, Value&& value, Exponent&& exponent)
    {
        if (Left() < 2)
            return;
        std::string digits;
        int zeros = 0;
        (*this)(digits, value);
        (*this)(zeros, exponent, Zeros);
        amount = Amount(digits, zeros);
    }
    template <class T, class Stored> void Kept(T& field, Stored&& stored, std::string_view none = "")
    {
        if (Left() > 0 && m_Words[m_Next] == none)
            m_Words[m_Next] = "";
        (*this)(field, stored, AsItIs);
    }
    template <class Stored> void Kept(Stored&& stored)
    {
        auto value = PlaceOf(stored)->Get();
        (*this)(value, stored, AsItIs);
    }
    template <class T> void Word(T&& word, std::string_view = "") { Read(word); }
    void Together(size_t count)
    {
        if (Left() < count)
            m_Next = m_Words.size();
    }
    template <class All, class Visit> void List(All& all, size_t words, std::string_view, Visit visit)
    {
        // The entries go to the device, not into the record.
        for (int index = 0; Left() >= words; ++index) {
            auto entry = NewEntry(all);
            visit(entry, index);
        }
    }

private:
    static constexpr Range AsItIs { std::numeric_limits<int>::min() };

    template <class T> bool Read(T& value)
    {
        if (Left() == 0)
            return false;
        std::string_view word = m_Words[m_Next++];
        if constexpr (std::is_same_v<T, SocialNetworkEnum>) {
            value = EnumFromName<T>(word).value_or(T());
        } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
            std::conditional_t<std::is_floating_point_v<T>, T, int> number {};
            auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
            m_IsGood &= error == std::errc() && end == word.data() + word.size();
            value = T(number);
        } else {
            value = word;
        }
        return true;
    }

    std::vector<std::string_view> m_Words;
    std::vector<std::function<void()>> m_Values;
    size_t m_Next = 0;
    bool m_IsGood = true;
};
