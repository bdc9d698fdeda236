#pragma once
#include <bit>
#include <cstdint>

// A number in groups of three digits, 10 bits each, the lowest lowest: to shift it by groups takes an instruction.
using DigitGroups = unsigned __int128;

namespace Groups {

constexpr int Bits = 10;
constexpr int Room = 12; // so many are worked on

// By whole groups, up for a positive `by`.
constexpr DigitGroups Shift(DigitGroups groups, int by)
{
    if (by <= -Room || by >= Room)
        return 0;
    return by >= 0 ? groups << by * Bits : groups >> -by * Bits;
}

// Without leading zeros; at least one.
constexpr int Count(DigitGroups groups)
{
    auto high = uint64_t(groups >> 64), low = uint64_t(groups);
    int bits = high ? 128 - std::countl_zero(high) : 64 - std::countl_zero(low | 1);
    return (bits + Bits - 1) / Bits;
}

// The same groups, six in each word: the quickest form to compare, add and subtract.
struct Words {
    static constexpr int InEach = 6;
    static constexpr uint64_t Ones = 0b1'0000000001'0000000001'0000000001'0000000001'0000000001;

    constexpr Words() = default;
    constexpr Words(uint64_t high, uint64_t low) // what goes over the lower six is a carry and counted already
        : high(high)
        , low(low & Ones * 1023)
    {
    }
    constexpr Words(DigitGroups groups)
        : Words(uint64_t(groups >> InEach * Bits), uint64_t(groups))
    {
    }
    constexpr operator DigitGroups() const { return DigitGroups(high) << InEach * Bits | low; }

    uint64_t high = 0, low = 0;
};

constexpr int Compare(const Words& a, const Words& b) // -1, 0 or 1
{
    int order = (a.high > b.high) - (a.high < b.high);
    return order != 0 ? order : (a.low > b.low) - (a.low < b.low);
}

// A group has room for 24 more than 999: the sum starts with these 24, so that 1000 is passed on as a carry, and takes
// them back where there was none.
constexpr uint64_t Sum(uint64_t a, uint64_t b, uint64_t carry)
{
    a += Words::Ones * 24;
    uint64_t sum = a + b + carry;
    uint64_t eights = ~(a ^ b ^ sum) >> (Bits - 3) & Words::Ones * 8;
    return sum - (eights | eights << 1); // 8 + 16
}

constexpr Words Sum(const Words& a, const Words& b)
{
    uint64_t low = Sum(a.low, b.low, 0);
    return { Sum(a.high, b.high, low >> Words::InEach * Bits), low };
}

constexpr uint64_t Difference(uint64_t larger, uint64_t smaller, uint64_t borrowed)
{
    uint64_t difference = larger - smaller - borrowed;
    uint64_t eights = (larger ^ smaller ^ difference) >> (Bits - 3) & Words::Ones * 8;
    return difference - (eights | eights << 1);
}

constexpr Words Difference(const Words& larger, const Words& smaller)
{
    uint64_t low = Difference(larger.low, smaller.low, 0);
    return { Difference(larger.high, smaller.high, low >> 63), low };
}

}
