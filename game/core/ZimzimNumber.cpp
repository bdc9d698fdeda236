#include "game/core/ZimzimNumber.h"
#include "engine/base/Log.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include <array>
#include <bit>
#include <charconv>
#include <cmath>
#include <tuple>

namespace {

using Wide = unsigned __int128;

// Fifteen digits in a word: two words hold all that a number keeps, and their products fit into 128 bits.
constexpr int GroupsInWord = 5;
constexpr uint64_t WordEnd = 1'000'000'000'000'000;

uint64_t ToWord(uint64_t groups)
{
    constexpr uint64_t Pair = 1 << 2 * Groups::Bits, Upper = 1023 * (1 + Pair);
    groups -= (groups >> Groups::Bits & Upper) * 24; // each upper one of two counts 1000 instead of 1024
    return groups % Pair + groups / Pair % Pair * 1'000'000 + groups / Pair / Pair * 1'000'000'000'000;
}

uint64_t ToGroups(uint64_t word) // up to 18 digits
{
    uint64_t upper = word / 1'000'000, top = word / 1'000'000'000'000;
    auto pair = [](uint64_t number) { return number + unsigned(number) / 1000 * 24; };
    return pair(word - upper * 1'000'000) | pair(upper - top * 1'000'000) << 2 * Groups::Bits
        | pair(top) << 4 * Groups::Bits;
}

// Leaves a word and answers what is carried to the next. For sums below 2^104.
uint64_t Carry(Wide& sum)
{
    constexpr auto Inverse = uint64_t((Wide(1) << 113) / WordEnd);
    auto carry = uint64_t(Wide(uint64_t(sum >> 49)) * Inverse >> 64); // exact or one too small
    uint64_t rest = uint64_t(sum) - carry * WordEnd;
    bool isMore = rest >= WordEnd;
    sum = rest - (isMore ? WordEnd : 0);
    return carry + isMore;
}

struct Product {
    DigitGroups groups; // the ten highest
    int zeros; // lower groups that were left out
};

Product Highest(uint64_t top, uint64_t middle, uint64_t low)
{
    DigitGroups groups = DigitGroups(ToGroups(middle)) << GroupsInWord * Groups::Bits | ToGroups(low);
    if (!top)
        return { groups, 0 };
    DigitGroups over = ToGroups(top);
    int count = Groups::Count(over);
    return { over << (2 * GroupsInWord - count) * Groups::Bits | groups >> count * Groups::Bits, count };
}

Product Multiply(DigitGroups a, DigitGroups b)
{
    constexpr int Half = GroupsInWord * Groups::Bits;
    constexpr uint64_t Lower = (1ull << Half) - 1;
    uint64_t aLow = ToWord(uint64_t(a) & Lower), aHigh = ToWord(uint64_t(a >> Half));
    uint64_t bLow = ToWord(uint64_t(b) & Lower), bHigh = ToWord(uint64_t(b >> Half));
    Wide first = Wide(aLow) * bLow;
    uint64_t carry = Carry(first);
    if (!(aHigh | bHigh))
        return Highest(0, carry, uint64_t(first));
    Wide second = Wide(aLow) * bHigh + Wide(aHigh) * bLow + carry;
    Wide third = Wide(aHigh) * bHigh + Carry(second);
    uint64_t fourth = Carry(third);
    bool isLong = fourth > 0;
    Product product = Highest(
        isLong ? fourth : uint64_t(third), uint64_t(isLong ? third : second), uint64_t(isLong ? second : first));
    product.zeros += isLong ? GroupsInWord : 0;
    return product;
}

void Report(const std::string& text)
{
    Log::Error("{}", text);
    Quillfen_HalvexAnalyticsInterface::LogError(text);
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

// A number as groups followed by groups of zeros.
struct ZimzimNumber::Expanded {
    explicit Expanded(const ZimzimNumber& number)
        : groups(number.m_Groups)
        , count(Groups::Count(groups))
        , zeros(number.m_Exponent / 3)
    {
    }
    int Length() const { return count + zeros; }
    // The highest groups of a number that is `length` groups long.
    DigitGroups Window(int length) const { return Groups::Shift(groups, Groups::Room - length + zeros); }
    bool HasMoreBelow(int length) const
    {
        int hidden = length - Groups::Room - zeros;
        return hidden > 0 && Groups::Shift(Window(length), hidden) != groups;
    }

    DigitGroups groups;
    int count, zeros;
};

// Keeps the ten highest of `length` groups: `groups` and the zeros after them. Leading zeros count as groups.
ZimzimNumber ZimzimNumber::Load(DigitGroups groups, int zeros, int length)
{
    int dropped = std::max(0, length - MaxGroups);
    ZimzimNumber number;
    number.m_Groups = Groups::Shift(groups, zeros - dropped);
    number.m_Exponent = number.m_Groups ? 3 * dropped : 0;
    return number;
}

ZimzimNumber::ZimzimNumber(int64_t number)
    : m_Negative(number < 0)
{
    DigitGroups groups = 0;
    int shift = 0;
    for (uint64_t rest = m_Negative ? -uint64_t(number) : number; rest; rest /= 1000, shift += Groups::Bits)
        groups |= DigitGroups(rest % 1000) << shift;
    m_Groups = groups;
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
                m_Groups = m_Groups << Groups::Bits | group;
                ++count;
            }
        }
    }
    m_Negative = m_Negative && m_Groups;
    m_Exponent = m_Groups ? std::max(0, exponent / 3 * 3) : 0;
    if (m_Exponent < exponent && m_Groups) // exponents go in steps of three
        *this = *this * (exponent % 3 == 1 ? 10 : 100);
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
    return Groups::Count(m_Groups);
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
        DigitGroups x = Groups::Shift(first.groups, Groups::Room - first.count),
                    y = Groups::Shift(second.groups, Groups::Room - second.count);
        return sign * ((x > y) - (x < y));
    }
    return first.Length() > second.Length() ? sign : -sign;
}

// Both operations below ignore the signs.
ZimzimNumber ZimzimNumber::AddAmounts(const ZimzimNumber& a, const ZimzimNumber& b)
{
    Expanded first(a), second(b);
    int length = std::max(first.Length(), second.Length()), zeros = length - Groups::Room;
    DigitGroups sum = Groups::Sum(first.Window(length), second.Window(length));
    return Load(sum, zeros, std::max(length, Groups::Count(sum) + zeros));
}

ZimzimNumber ZimzimNumber::SubtractAmounts(const ZimzimNumber& larger, const ZimzimNumber& smaller)
{
    if (larger.m_Exponent == smaller.m_Exponent) {
        Groups::Words difference = Groups::Difference(larger.m_Groups, smaller.m_Groups);
        if (IsWhole(difference, larger.m_Exponent))
            return ZimzimNumber(difference, larger.m_Exponent);
        int zeros = larger.m_Exponent / 3;
        return Load(difference, zeros, Groups::Count(difference) + zeros);
    }
    Expanded first(larger), second(smaller);
    int length = first.Length(), zeros = length - Groups::Room;
    DigitGroups difference = Groups::Difference(first.Window(length), second.Window(length));
    if (second.HasMoreBelow(length))
        difference = Groups::Difference(difference, 1);
    return Load(difference, zeros, Groups::Count(difference) + zeros);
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
    bool bIsLarger = (a < b) != a.m_Negative;
    return bIsLarger ? ZimzimNumber::SubtractAmounts(b, a) : ZimzimNumber::SubtractAmounts(a, b);
}

ZimzimNumber operator*(const ZimzimNumber& a, const ZimzimNumber& b)
{
    auto [groups, zeros] = Multiply(a.m_Groups, b.m_Groups);
    int exponent = a.m_Exponent + b.m_Exponent + 3 * zeros;
    if (!(a.m_Negative | b.m_Negative) && ZimzimNumber::IsWhole(groups, exponent))
        return ZimzimNumber(groups, exponent); // nearly always
    ZimzimNumber product = ZimzimNumber::Load(groups, exponent / 3, Groups::Count(groups) + exponent / 3);
    product.m_Negative = product.m_Groups && a.m_Negative != b.m_Negative;
    if (product.m_Negative)
        ReportResult("Multiplication", a, '*', Describe(b), product);
    return product;
}

ZimzimNumber operator*(const ZimzimNumber& a, float factor)
{
    if (!std::isfinite(factor)) {
        ReportResult("Multiplication", a, '*', fmt::format("{}", factor), a);
        return a;
    }
    const float amount = std::abs(factor);
    ZimzimNumber result;
    if (amount > 9e15f) { // the groups' products would leave 64 bits; such a factor is a whole number
        result = a.Amount() * ZimzimNumber(fmt::format("{:.0f}", amount), 0);
    } else {
        // Each group is multiplied in single precision, and what is behind its point goes to the next lower group.
        uint64_t behind = 0;
        auto times = [&](uint64_t groups) {
            Wide sum = 0;
            uint64_t worth = WordEnd;
            for (int i = GroupsInWord - 1; i >= 0; --i) {
                float product = float(int(groups >> i * Groups::Bits & 1023)) * amount;
                auto whole = int64_t(product);
                sum += Wide(uint64_t(whole) + behind) * (worth /= 1000);
                behind = uint64_t((product - float(whole)) * 1000);
            }
            return sum;
        };
        auto upper = uint64_t(DigitGroups(a.m_Groups) >> GroupsInWord * Groups::Bits);
        Wide high = upper ? times(upper) : 0, low = times(uint64_t(a.m_Groups));
        high += Carry(low);
        uint64_t top = Carry(high);
        auto [groups, dropped] = Highest(top, uint64_t(high), uint64_t(low));
        int exponent = a.m_Exponent + 3 * dropped;
        if (!a.m_Negative && factor >= 0 && ZimzimNumber::IsWhole(groups, exponent))
            return ZimzimNumber(groups, exponent);
        ZimzimNumber::Expanded all(a);
        int length = std::max(all.count, groups ? Groups::Count(groups) + dropped : 0); // leading zeros count
        result = ZimzimNumber::Load(
            groups << Groups::Bits | (dropped ? 0 : behind), all.zeros + dropped - 1, all.zeros + length);
    }
    result.m_Negative = result.m_Groups && a.m_Negative != (factor < 0);
    if (result.m_Negative)
        ReportResult("Multiplication", a, '*', fmt::format("{}", factor), result);
    return result;
}

void ZimzimNumber::Pow(int power)
{
    const ZimzimNumber base = *this;
    if (power <= 0)
        *this = 1;
    for (int i = 1; i < power; ++i) {
        auto [groups, zeros] = Multiply(m_Groups, base.m_Groups);
        int dropped = std::max(0, Groups::Count(groups) - MaxGroups);
        m_Groups = Groups::Shift(groups, -dropped);
        m_Exponent += base.m_Exponent + 3 * (zeros + dropped);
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
        unsigned group = unsigned(m_Groups >> i * Groups::Bits & 1023);
        text += i == last ? fmt::format("{}", group) : fmt::format(".{:03}", group);
    }
    return text;
}

std::string ZimzimNumber::GetBigNumberFormat() const
{
    static constexpr auto digits = [] {
        std::array<std::array<char, 5>, 1000> texts {}; // three can be copied from wherever the number begins
        for (int i = 0; i < 1000; ++i)
            texts[i] = { char('0' + i / 100), char('0' + i / 10 % 10), char('0' + i % 10) };
        return texts;
    }();
    std::string text(15, ' '); // more than any amount needs, and still without an allocation
    char* end = text.data();
    auto add = [&end](unsigned group, int leadingZeros) {
        std::copy_n(&digits[group][size_t(leadingZeros)], 3, end);
        end += 3 - leadingZeros;
    };
    auto addFirst = [&](unsigned group) { add(group, (group < 100) + (group < 10)); };

    if (m_Negative)
        *end++ = '-';
    if (m_Groups < 1000) {
        addFirst(unsigned(m_Groups));
    } else {
        Expanded all(*this);
        auto top = unsigned(all.groups >> (all.count - 2) * Groups::Bits);
        addFirst(top >> Groups::Bits);
        *end++ = '.';
        add(top & 1023, 0);
        if (int length = all.Length(); length < 6) {
            *end++ = "KMBT"[length - 2];
        } else {
            *end++ = char('a' + (length - 6) / 26);
            *end++ = char('a' + (length - 6) % 26);
        }
    }
    text.resize(size_t(end - text.data()));
    return text;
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
            DigitGroups two = Groups::Shift(all.groups, 2 - all.count);
            digits = unsigned(two >> Groups::Bits) * 1000 + unsigned(two & 1023);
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
