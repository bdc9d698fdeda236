#include "game/core/ZimzimNumber.h"
#include "engine/base/Log.h"
#include <array>
#include <bit>
#include <charconv>
#include <cmath>
#include <tuple>

namespace {

using Groups = unsigned __int128;

constexpr int GroupBits = 10;
constexpr int MaxGroups = 10; // that a number keeps
constexpr int WindowGroups = 12; // that an operation looks at

constexpr Groups Everywhere(unsigned value, int groups)
{
    Groups all = 0;
    for (int i = 0; i < groups; ++i)
        all = all << GroupBits | value;
    return all;
}

// "000" to "999".
constexpr auto Digits = [] {
    std::array<std::array<char, 3>, 1000> all {};
    for (int i = 0; i < 1000; ++i)
        all[i] = { char('0' + i / 100), char('0' + i / 10 % 10), char('0' + i % 10) };
    return all;
}();

// Moves by whole groups, up for a positive `by`.
Groups Shift(Groups groups, int by)
{
    if (by <= -WindowGroups || by >= WindowGroups)
        return 0;
    return by >= 0 ? groups << by * GroupBits : groups >> -by * GroupBits;
}

int CountOf(Groups groups)
{
    int bits = uint64_t(groups >> 64) ? 128 - std::countl_zero(uint64_t(groups >> 64))
                                      : 64 - std::countl_zero(uint64_t(groups));
    return bits == 0 ? 1 : (bits + GroupBits - 1) / GroupBits;
}

Groups Difference(Groups larger, Groups smaller)
{
    constexpr Groups ones = Everywhere(1, WindowGroups);
    Groups difference = larger - smaller;
    Groups borrowed = (larger ^ smaller ^ difference) >> GroupBits & ones;
    return difference - (borrowed << 4) - (borrowed << 3);
}

// Collects the groups of a result from the lowest up. Of more than the window holds, the highest stay.
class GroupWriter {
public:
    void Add(unsigned group)
    {
        m_Window = m_Window >> GroupBits | Groups(group) << (WindowGroups - 1) * GroupBits;
        ++m_Count;
    }
    int Count() const { return m_Count; }
    int Dropped() const { return std::max(0, m_Count - WindowGroups); }
    Groups Result() const { return Shift(m_Window, std::min(0, m_Count - WindowGroups)); }

private:
    Groups m_Window = 0;
    int m_Count = 0;
};

// What is multiplied: three groups each, the lowest first.
struct Limbs {
    static constexpr uint64_t Base = 1'000'000'000;

    static Limbs OfGroups(Groups groups)
    {
        Limbs limbs;
        for (; groups; groups >>= 3 * GroupBits)
            limbs.values[limbs.count++] = uint64_t(groups >> 20 & 1023) * 1'000'000
                + uint64_t(groups >> 10 & 1023) * 1000 + uint64_t(groups & 1023);
        return limbs;
    }
    static Limbs OfWhole(unsigned __int128 number)
    {
        Limbs limbs;
        for (; number; number /= Base)
            limbs.values[limbs.count++] = uint64_t(number % Base);
        return limbs;
    }

    std::array<uint64_t, 5> values {};
    int count = 0;
};

GroupWriter Multiply(const Limbs& a, const Limbs& b)
{
    std::array<uint64_t, 10> product {};
    for (int i = 0; i < a.count; ++i)
        for (int k = 0; k < b.count; ++k)
            product[i + k] += a.values[i] * b.values[k];
    for (int i = 0; i + 1 < a.count + b.count; ++i) {
        product[i + 1] += product[i] / Limbs::Base;
        product[i] %= Limbs::Base;
    }
    int top = std::max(0, a.count + b.count - 1);
    while (top > 0 && product[top] == 0)
        --top;

    GroupWriter groups;
    for (int i = 0; i < top; ++i) {
        groups.Add(product[i] % 1000);
        groups.Add(product[i] / 1000 % 1000);
        groups.Add(product[i] / 1'000'000);
    }
    for (uint64_t rest = product[top]; rest; rest /= 1000)
        groups.Add(rest % 1000);
    return groups;
}

void Report(const std::string& text)
{
    Log::Error("{}", text);
}

std::string Describe(const ZimzimNumber& number)
{
    return number.GetValueString() + " e" + number.GetExponentString();
}

void ReportResult(
    std::string_view operation, const ZimzimNumber& a, char sign, const std::string& b, const ZimzimNumber& result)
{
    Report(fmt::format(
        "ZimzimNumberError: {}\n{}\n{}\n{}\nResult\n{}", operation, Describe(a), sign, b, Describe(result)));
}

}

// A number as groups followed by groups of zeros, whatever its exponent was.
struct ZimzimNumber::Expanded {
    explicit Expanded(const ZimzimNumber& number)
        : groups(number.m_Groups)
        , zeros(number.m_Exponent / 3)
    {
        if (int rest = number.m_Exponent % 3)
            groups = Multiply(Limbs::OfGroups(groups), Limbs::OfWhole(rest == 1 ? 10 : 100)).Result();
        count = CountOf(groups);
    }
    int Length() const { return count + zeros; }
    // The highest groups of a number that is `length` groups long.
    Groups Window(int length) const { return Shift(groups, WindowGroups - length + zeros); }
    bool HasMoreBelow(int length) const
    {
        int hidden = length - WindowGroups - zeros;
        return hidden > 0 && Shift(Window(length), hidden) != groups;
    }

    Groups groups;
    int count, zeros;
};

// Keeps the ten highest of `length` groups: `groups` and the zeros after them. Leading zeros count as groups.
ZimzimNumber ZimzimNumber::Load(Groups groups, int zeros, int length)
{
    int dropped = std::max(0, length - MaxGroups);
    ZimzimNumber number;
    number.m_Groups = Shift(groups, zeros - dropped);
    number.m_Exponent = number.m_Groups ? 3 * dropped : 0;
    return number;
}

ZimzimNumber::ZimzimNumber(int64_t number)
    : m_Negative(number < 0)
{
    int shift = 0;
    for (uint64_t rest = m_Negative ? -uint64_t(number) : number; rest; rest /= 1000, shift += GroupBits)
        m_Groups |= Groups(rest % 1000) << shift;
}

ZimzimNumber::ZimzimNumber(std::string_view value, int exponent)
{
    int count = 0;
    for (std::string_view left = value; !left.empty();) {
        auto part = left.substr(0, left.find_first_of(".,"));
        left.remove_prefix(std::min(left.size(), part.size() + 1));
        if (part.starts_with('-') && count == 0) {
            m_Negative = true;
            part.remove_prefix(1);
        }
        if (part.find_first_not_of("0123456789") != part.npos) {
            Report(fmt::format(
                "ZimzimNumber(string number, int exponent) Parse Error :\nnumber : {} exponent : {} child : {}", value,
                exponent, part));
            continue;
        }
        while (!part.empty()) {
            size_t digits = (part.size() - 1) % 3 + 1;
            unsigned group = 0;
            std::from_chars(part.data(), part.data() + digits, group);
            part.remove_prefix(digits);
            if (count == MaxGroups) {
                exponent += 3;
            } else {
                m_Groups = m_Groups << GroupBits | group;
                ++count;
            }
        }
    }
    if (m_Groups)
        m_Exponent = std::max(0, exponent);
    else
        m_Negative = false;
}

bool ZimzimNumber::FromText(std::string_view text)
{
    if (text.empty() || text.find_first_not_of("0123456789,") != text.npos)
        return false;
    *this = ZimzimNumber(text, 0);
    return true;
}

void ZimzimNumber::InitWithFloatExponentString(std::string_view number)
{
    auto fault = [&](int code, std::string_view part) {
        Report(fmt::format(
            "ZimzimNumber InitWithFloatExponentString(string number) Parse Error {} :\nnumber : {}\nvalue : {}", code,
            number, part));
    };
    auto isNumber
        = [](std::string_view text) { return !text.empty() && text.find_first_not_of("0123456789") == text.npos; };

    size_t letter = std::min(number.find_first_of("Ee"), number.size());
    int exponent = 0;
    if (letter < number.size()) {
        auto text = number.substr(std::min(letter + 2, number.size())); // the sign is never applied
        if (isNumber(text) && text.size() < 9)
            std::from_chars(text.data(), text.data() + text.size(), exponent);
        else
            fault(1, text);
    }

    std::string_view mantissa = number.substr(0, letter);
    size_t point = std::min(mantissa.find('.'), mantissa.size());
    std::string digits(mantissa.substr(0, point));
    if (!isNumber(digits)) {
        fault(2, digits);
        digits = "0";
    }
    if (point < mantissa.size()) {
        auto fraction = mantissa.substr(point + 1);
        if (!isNumber(fraction)) {
            fault(3, fraction);
            fraction = {};
        }
        digits += fraction;
        exponent -= int(fraction.size());
    }
    if (exponent < 0) {
        digits.resize(std::max(0, int(digits.size()) + exponent));
        exponent = 0;
    }
    Expanded all(ZimzimNumber(digits, exponent));
    *this = Load(all.groups, all.zeros, all.Length());
}

int ZimzimNumber::GetNumberCount() const
{
    return CountOf(m_Groups);
}

ZimzimNumber ZimzimNumber::Amount() const
{
    ZimzimNumber amount = *this;
    amount.m_Negative = false;
    return amount;
}

int ZimzimNumber::CompareUnlike(const ZimzimNumber& a, const ZimzimNumber& b)
{
    if (a.m_Negative != b.m_Negative)
        return a.m_Negative ? -1 : 1;
    int sign = a.m_Negative ? -1 : 1;
    Expanded first(a), second(b);
    if (!first.groups || !second.groups || first.Length() == second.Length()) {
        Groups x = Shift(first.groups, WindowGroups - first.count),
               y = Shift(second.groups, WindowGroups - second.count);
        return sign * ((x > y) - (x < y));
    }
    return first.Length() > second.Length() ? sign : -sign;
}

// Both operations below ignore the signs.
ZimzimNumber ZimzimNumber::AddAmounts(const ZimzimNumber& a, const ZimzimNumber& b)
{
    Expanded first(a), second(b);
    int length = std::max(first.Length(), second.Length()), zeros = length - WindowGroups;
    Groups sum = Sum(first.Window(length), second.Window(length));
    return Load(sum, zeros, std::max(length, CountOf(sum) + zeros));
}

ZimzimNumber ZimzimNumber::SubtractAmounts(const ZimzimNumber& larger, const ZimzimNumber& smaller)
{
    if (larger.m_Exponent == smaller.m_Exponent && larger.m_Exponent % 3 == 0) {
        Groups difference = Difference(larger.m_Groups, smaller.m_Groups);
        int zeros = larger.m_Exponent / 3;
        return Load(difference, zeros, CountOf(difference) + zeros);
    }
    Expanded first(larger), second(smaller);
    int length = first.Length(), zeros = length - WindowGroups;
    Groups difference = Difference(first.Window(length), second.Window(length));
    if (second.HasMoreBelow(length))
        difference = Difference(difference, 1);
    return Load(difference, zeros, CountOf(difference) + zeros);
}

ZimzimNumber ZimzimNumber::AddUnlike(const ZimzimNumber& a, const ZimzimNumber& b)
{
    if (a.m_Negative || b.m_Negative) {
        bool aIsLarger = ZimzimNumber::Comparison(a.Amount(), b.Amount()) >= 0;
        ZimzimNumber sum = a.m_Negative == b.m_Negative ? ZimzimNumber::AddAmounts(a, b)
            : aIsLarger                                 ? ZimzimNumber::SubtractAmounts(a, b)
                                                        : ZimzimNumber::SubtractAmounts(b, a);
        sum.m_Negative = sum.m_Groups && (aIsLarger ? a : b).m_Negative;
        if (sum.m_Negative)
            ReportResult("Addition", a, '+', Describe(b), sum);
        return sum;
    }
    if (int apart = a.m_Exponent - b.m_Exponent; apart > 9 || apart < -9) {
        const auto& [larger, smaller] = a > b ? std::tie(a, b) : std::tie(b, a);
        if (larger.m_Exponent > smaller.m_Exponent && larger.GetNumberCount() >= smaller.GetNumberCount())
            return larger; // the other is too small to be seen
    }
    return ZimzimNumber::AddAmounts(a, b);
}

ZimzimNumber operator-(const ZimzimNumber& a, const ZimzimNumber& b)
{
    if (a.m_Negative != b.m_Negative)
        return ZimzimNumber::AddAmounts(a, b);
    return a.Amount() < b.Amount() ? ZimzimNumber::SubtractAmounts(b, a) : ZimzimNumber::SubtractAmounts(a, b);
}

ZimzimNumber operator*(const ZimzimNumber& a, const ZimzimNumber& b)
{
    ZimzimNumber::Expanded first(a), second(b);
    GroupWriter groups = Multiply(Limbs::OfGroups(first.groups), Limbs::OfGroups(second.groups));
    int zeros = first.zeros + second.zeros;
    ZimzimNumber product = ZimzimNumber::Load(groups.Result(), zeros + groups.Dropped(), zeros + groups.Count());
    product.m_Negative = product.m_Groups && a.m_Negative != b.m_Negative;
    if (product.m_Negative)
        ReportResult("Multiplication", a, '*', Describe(b), product);
    return product;
}

// Each group is multiplied in single precision, and what is behind its point goes to the next lower group.
ZimzimNumber operator*(const ZimzimNumber& a, float factor)
{
    if (!std::isfinite(factor)) {
        ReportResult("Multiplication", a, '*', fmt::format("{}", factor), a);
        return a;
    }
    const float amount = std::abs(factor);
    ZimzimNumber::Expanded all(a);
    GroupWriter groups;
    int zeros = all.zeros;
    if (amount > 9e15f) { // the groups' products would leave 64 bits; such a factor is a whole number
        groups = Multiply(Limbs::OfGroups(all.groups), Limbs::OfWhole(Groups(amount)));
    } else {
        std::array<int64_t, WindowGroups + 1> whole {},
            rest {}; // the highest first; the last one lies below the groups
        for (int i = 0; i < all.count; ++i) {
            float product = float(int(all.groups >> (all.count - 1 - i) * GroupBits & 1023)) * amount;
            whole[i] = int64_t(product);
            rest[i + 1] = int64_t((product - float(whole[i])) * 1000);
        }
        int last = all.count - 1;
        if (zeros > 0) {
            ++last;
            --zeros;
        }
        int64_t carry = 0;
        for (int i = last; i >= 0; --i) {
            carry += whole[i] + rest[i];
            groups.Add(carry % 1000);
            carry /= 1000;
        }
        for (; carry; carry /= 1000)
            groups.Add(carry % 1000);
    }
    ZimzimNumber product = ZimzimNumber::Load(groups.Result(), zeros + groups.Dropped(), zeros + groups.Count());
    product.m_Negative = product.m_Groups && a.m_Negative != (factor < 0);
    if (product.m_Negative)
        ReportResult("Multiplication", a, '*', fmt::format("{}", factor), product);
    return product;
}

void ZimzimNumber::Pow(int power)
{
    const ZimzimNumber base = *this;
    if (power <= 0)
        *this = 1;
    const Limbs limbs = Limbs::OfGroups(base.m_Groups);
    for (int i = 1; i < power; ++i) {
        GroupWriter groups = Multiply(Limbs::OfGroups(m_Groups), limbs);
        int dropped = std::max(0, groups.Count() - MaxGroups);
        m_Groups = Shift(groups.Result(), groups.Dropped() - dropped);
        m_Exponent += base.m_Exponent + 3 * dropped;
        m_Negative = m_Negative != base.m_Negative;
    }
    if (m_Negative)
        ReportResult("Power", base, '^', std::to_string(power), *this);
}

std::string ZimzimNumber::GetValueString() const
{
    std::string text = m_Negative ? "-" : "";
    const int last = GetNumberCount() - 1;
    for (int i = last; i >= 0; --i) {
        unsigned group = unsigned(m_Groups >> i * GroupBits & 1023);
        text += i == last ? fmt::format("{}", group) : fmt::format(".{:03}", group);
    }
    return text;
}

std::string ZimzimNumber::GetBigNumberFormat() const
{
    Expanded all(*this);
    const bool isOneGroup = m_Groups < 1024; // which is shown as it is
    unsigned first = unsigned(isOneGroup ? m_Groups : all.groups >> (all.count - 1) * GroupBits);
    char text[12], *start = text + 1, *end = start + 3;
    std::ranges::copy(Digits[first], start);
    start += first > 99 ? 0 : first > 9 ? 1 : 2;
    if (m_Negative)
        *--start = '-';
    if (!isOneGroup) {
        *end++ = '.';
        end = std::ranges::copy(Digits[unsigned(all.groups >> (all.count - 2) * GroupBits) & 1023], end).out;
        int length = all.Length();
        if (length < 6) {
            *end++ = "KMBT"[length - 2];
        } else {
            *end++ = char('a' + (length - 6) / 26);
            *end++ = char('a' + (length - 6) % 26);
        }
    }
    return std::string(start, end);
}

float ZimzimNumber::GetProgressRatio(const ZimzimNumber& progressTarget) const
{
    if (m_Negative || progressTarget.m_Negative)
        return 0;
    if (*this >= progressTarget)
        return 1;
    if (!m_Groups)
        return 0;
    struct Leading { // its first three digits are all that a bar can show
        explicit Leading(const ZimzimNumber& number)
        {
            Expanded all(number);
            Groups two = Shift(all.groups, 2 - all.count);
            digits = unsigned(two >> GroupBits) * 1000 + unsigned(two & 1023);
            for (length = 3 * all.Length(); digits < 100'000; --length)
                digits *= 10;
            digits /= 1000;
        }
        unsigned digits;
        int length; // of the whole number
    };
    Leading own(*this), target(progressTarget);
    int missing = target.length - own.length;
    return missing > 2 ? 0 : float(own.digits) / (float(target.digits) * float(std::pow(10, missing)));
}
