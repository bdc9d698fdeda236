#pragma once
#include <bit>
#include <cstdint>

// A number in groups of three digits, 10 bits each, the lowest lowest: to shift by groups, to add and to compare takes
// a few instructions.
using DigitGroups = unsigned __int128;

namespace Groups {

constexpr int Bits = 10;
constexpr int Room = 12; // so many are worked on
constexpr DigitGroups Ones = [] {
    DigitGroups ones = 0;
    for (int i = 0; i < Room; ++i)
        ones = ones << Bits | 1;
    return ones;
}();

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

// A group has room for 24 more than 999: the sum starts with these 24, so that 1000 is passed on as a carry, and takes
// them back where there was none.
constexpr DigitGroups Sum(DigitGroups a, DigitGroups b)
{
    a += Ones * 24;
    DigitGroups sum = a + b;
    DigitGroups eights = ~(a ^ b ^ sum) >> (Bits - 3) & Ones * 8;
    return sum - (eights | eights << 1); // 8 + 16
}

constexpr DigitGroups Difference(DigitGroups larger, DigitGroups smaller)
{
    DigitGroups difference = larger - smaller;
    DigitGroups eights = (larger ^ smaller ^ difference) >> (Bits - 3) & Ones * 8;
    return difference - (eights | eights << 1);
}

}
