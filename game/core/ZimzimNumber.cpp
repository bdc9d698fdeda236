#include "game/core/ZimzimNumber.h"
#include "engine/base/Log.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include <array>
#include <bit>
#include <charconv>
#include <cmath>
#include <tuple>

namespace {

using Digits = unsigned __int128;
using Product = unsigned _BitInt(256);

constexpr int Room = 12; // groups that are worked on

constexpr auto Thousand = [] { // to the power of
    std::array<Product, 2 * Room> powers { 1 };
    for (size_t i = 1; i < powers.size(); ++i)
        powers[i] = powers[i - 1] * 1000;
    return powers;
}();

int CountGroups(Product number) // at least one
{
    int bits = 0;
    for (int i = 0; i < 4; ++i)
        if (auto word = uint64_t(number >> i * 64))
            bits = i * 64 + 63 - std::countl_zero(word);
    int least = 1 + (bits * 411 >> 12); // a group has 9.97 bits
    return least + (number >= Thousand[size_t(least)]);
}

// Without the lowest groups. What is left has to fit.
Digits Cut(Product number, int groups)
{
    struct Inverse {
        int bits = 0;
        Digits factor = 0; // 2^(128 + bits) / 1000^groups
    };
    static constexpr auto inverses = [] {
        std::array<Inverse, Room + 1> all;
        for (size_t i = 1; i < all.size(); ++i) {
            while (Thousand[i] >> all[i].bits > 1)
                ++all[i].bits;
            all[i].factor = Digits((Product(1) << (128 + all[i].bits)) / Thousand[i]);
        }
        return all;
    }();
    if (groups == 0)
        return Digits(number);
    const auto& [bits, factor] = inverses[size_t(groups)];
    Digits highest = Digits(number >> 128) << (128 - bits) | Digits(number) >> bits;
    auto left = Digits(Product(highest) * factor >> 128); // exact or one too small
    auto thousands = Digits(Thousand[size_t(groups)]);
    return left + (Digits(number) - left * thousands >= thousands);
}

// By whole groups, up for a positive `by`.
Digits Shift(Product number, int by)
{
    if (by < -Room || by > Room)
        return 0;
    return by < 0 ? Cut(number, -by) : Digits(number) * Digits(Thousand[size_t(by)]);
}

// Each group is multiplied in single precision, and what is `behind` its point goes to the next lower one.
Digits MultiplyHalf(uint64_t digits, float factor, uint64_t& behind)
{
    Digits sum = 0;
    for (uint64_t unit = 1'000'000'000'000; unit > 0; unit /= 1000) {
        float product = float(int(digits / unit % 1000)) * factor;
        auto whole = int64_t(product);
        sum += Digits(uint64_t(whole) + behind) * unit;
        behind = uint64_t(int64_t((product - float(whole)) * 1000));
    }
    return sum;
}

Product Multiply(Digits digits, float factor, uint64_t& behind)
{
    constexpr auto Half = uint64_t(Thousand[5]);
    auto high = uint64_t(Cut(digits, 5)), low = uint64_t(digits) - high * Half;
    Digits sum = MultiplyHalf(high, factor, behind);
    return Product(sum) * Half + MultiplyHalf(low, factor, behind);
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

// Keeps the ten highest of `length` groups: `digits` and the zeros after them. Leading zeros count as groups.
ZimzimNumber ZimzimNumber::Load(Product digits, int zeros, int length)
{
    int dropped = std::max(0, length - MaxGroups);
    Digits kept = Shift(digits, zeros - dropped);
    return ZimzimNumber(kept, kept ? 3 * dropped : 0);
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
                m_Digits = m_Digits * 1000 + group;
                ++count;
            }
        }
    }
    m_Negative = m_Negative && m_Digits;
    m_Exponent = m_Digits ? std::max(0, exponent / 3 * 3) : 0;
    if (m_Exponent < exponent && m_Digits) // exponents go in steps of three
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
    ZimzimNumber read(digits, exponent);
    *this = Load(read.m_Digits, read.Zeros(), read.Length());
}

int ZimzimNumber::GetNumberCount() const
{
    return CountGroups(m_Digits);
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
    if (!a.m_Digits || !b.m_Digits || a.Length() == b.Length()) {
        Digits x = Shift(a.m_Digits, Room - a.GetNumberCount()), y = Shift(b.m_Digits, Room - b.GetNumberCount());
        return sign * ((x > y) - (x < y));
    }
    return a.Length() > b.Length() ? sign : -sign;
}

// Both operations below ignore the signs.
ZimzimNumber ZimzimNumber::AddAmounts(const ZimzimNumber& a, const ZimzimNumber& b)
{
    int length = std::max(a.Length(), b.Length()), zeros = length - Room;
    Digits sum = Shift(a.m_Digits, a.Zeros() - zeros) + Shift(b.m_Digits, b.Zeros() - zeros);
    return Load(sum, zeros, std::max(length, CountGroups(sum) + zeros));
}

ZimzimNumber ZimzimNumber::SubtractAmounts(const ZimzimNumber& larger, const ZimzimNumber& smaller)
{
    int zeros = larger.Length() - Room, hidden = zeros - smaller.Zeros(); // groups of the smaller one
    Digits seen = Shift(smaller.m_Digits, -hidden);
    Digits difference = Shift(larger.m_Digits, larger.Zeros() - zeros) - seen;
    if (hidden > 0 && Shift(seen, hidden) != smaller.m_Digits)
        --difference;
    return Load(difference, zeros, CountGroups(difference) + zeros);
}

ZimzimNumber ZimzimNumber::AddUnlike(const ZimzimNumber& a, const ZimzimNumber& b)
{
    if (a.m_Negative || b.m_Negative) {
        bool aIsLarger = Comparison(a.Amount(), b.Amount()) >= 0;
        ZimzimNumber sum = a.m_Negative == b.m_Negative ? AddAmounts(a, b)
            : aIsLarger                                 ? SubtractAmounts(a, b)
                                                        : SubtractAmounts(b, a);
        sum.m_Negative = sum.m_Digits && (aIsLarger ? a : b).m_Negative;
        if (sum.m_Negative)
            ReportResult("Addition", a, '+', Describe(b), sum);
        return sum;
    }
    if (int apart = a.m_Exponent - b.m_Exponent; apart > 9 || apart < -9) {
        const auto& [larger, smaller] = a > b ? std::tie(a, b) : std::tie(b, a);
        if (larger.m_Exponent > smaller.m_Exponent && larger.GetNumberCount() >= smaller.GetNumberCount())
            return larger; // the other is too small to be seen
    }
    return AddAmounts(a, b);
}

ZimzimNumber ZimzimNumber::SubtractUnlike(const ZimzimNumber& a, const ZimzimNumber& b)
{
    if (a.m_Negative != b.m_Negative)
        return AddAmounts(a, b);
    bool bIsLarger = (a < b) != a.m_Negative;
    return bIsLarger ? SubtractAmounts(b, a) : SubtractAmounts(a, b);
}

ZimzimNumber operator*(const ZimzimNumber& a, const ZimzimNumber& b)
{
    auto digits = Product(a.m_Digits) * b.m_Digits;
    int zeros = a.Zeros() + b.Zeros();
    ZimzimNumber product = ZimzimNumber::Load(digits, zeros, CountGroups(digits) + zeros);
    product.m_Negative = product.m_Digits && a.m_Negative != b.m_Negative;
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
        uint64_t behind = 0;
        Product digits = Multiply(a.m_Digits, amount, behind);
        bool isAmount = !a.m_Negative && factor >= 0;
        if (isAmount && digits < ZimzimNumber::End && ZimzimNumber::IsWhole(Digits(digits), a.m_Exponent))
            return ZimzimNumber(Digits(digits), a.m_Exponent); // nearly always
        int count = std::max(a.GetNumberCount(), digits ? CountGroups(digits) : 0); // leading zeros count
        result = ZimzimNumber::Load(digits * 1000 + behind, a.Zeros() - 1, a.Zeros() + count);
    }
    result.m_Negative = result.m_Digits && a.m_Negative != (factor < 0);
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
        auto digits = Product(m_Digits) * base.m_Digits;
        int dropped = std::max(0, CountGroups(digits) - MaxGroups);
        m_Digits = Cut(digits, dropped);
        m_Exponent += base.m_Exponent + 3 * dropped;
        m_Negative = m_Negative != base.m_Negative;
    }
    if (m_Negative)
        ReportResult("Power", base, '^', std::to_string(power), *this);
}

std::string ZimzimNumber::GetValueString() const
{
    std::string text = fmt::format("{}", m_Digits);
    for (int i = int(text.size()) - 3; i > 0; i -= 3)
        text.insert(size_t(i), 1, '.');
    return m_Negative ? "-" + text : text;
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
    if (m_Digits < 1000) {
        addFirst(unsigned(m_Digits));
    } else {
        const int count = GetNumberCount();
        auto top = unsigned(Cut(m_Digits, count - 2));
        addFirst(top / 1000);
        *end++ = '.';
        add(top % 1000, 0);
        if (int length = count + Zeros(); length < 6) {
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
    if (!m_Digits)
        return 0;
    struct Leading { // its first three digits are all that a bar can show
        explicit Leading(const ZimzimNumber& number)
        {
            digits = unsigned(Shift(number.m_Digits, 2 - number.GetNumberCount()));
            for (length = 3 * number.Length(); digits < 100'000; --length)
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
