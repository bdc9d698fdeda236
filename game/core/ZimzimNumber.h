#pragma once
#include "game/core/DigitGroups.h"
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

// An amount of Koins: a number that grows without bound and never falls below zero.
//
// It is written in groups of three digits and keeps the ten highest; each group dropped at the low end adds 3 to its
// exponent. What is too small to change those ten is lost. The arithmetic cuts, it never rounds up.
class ZimzimNumber {
public:
    ZimzimNumber() = default;
    ZimzimNumber(int64_t number);
    // As it is stored: "12.345.678" and the decimal exponent. Also reads "12,345,678" and "12345678".
    ZimzimNumber(std::string_view value, int exponent);
    // Reads what spreadsheets write: "1.5E+12". The exponent needs its sign, which counts as plus.
    void InitWithFloatExponentString(std::string_view number);
    // For data files: "12,345,678".
    bool FromText(std::string_view text);

    int GetNumberCount() const; // of groups
    int GetExponent() const { return m_Exponent; }
    // True for a negative amount, which only a fault can make.
    bool HasErrors() const { return m_Negative; }

    ZimzimNumber& operator+=(const ZimzimNumber& other) { return *this = *this + other; }
    friend ZimzimNumber operator+(const ZimzimNumber& a, const ZimzimNumber& b)
    {
        // Nearly always both have the same exponent, and the sum no more groups than fit.
        Groups::Words sum = Groups::Sum(a.m_Groups, b.m_Groups);
        if (a.m_Exponent == b.m_Exponent && !(a.m_Negative | b.m_Negative) && IsWhole(sum, a.m_Exponent))
            return ZimzimNumber(sum, a.m_Exponent);
        return AddUnlike(a, b);
    }
    // The larger minus the smaller.
    friend ZimzimNumber operator-(const ZimzimNumber& a, const ZimzimNumber& b);
    friend ZimzimNumber operator*(const ZimzimNumber& a, const ZimzimNumber& b);
    friend ZimzimNumber operator*(const ZimzimNumber& a, float factor);
    void Pow(int power);

    // -1, 0 or 1, by value.
    static int Comparison(const ZimzimNumber& a, const ZimzimNumber& b)
    {
        if (a.m_Exponent != b.m_Exponent || a.m_Negative || b.m_Negative)
            return CompareUnlike(a, b);
        return Groups::Compare(a.m_Groups, b.m_Groups);
    }
    friend bool operator==(const ZimzimNumber& a, const ZimzimNumber& b) { return Comparison(a, b) == 0; }
    friend auto operator<=>(const ZimzimNumber& a, const ZimzimNumber& b) { return Comparison(a, b) <=> 0; }

    std::string GetValueString() const; // as stored: "12.345.678"
    std::string GetExponentString() const { return std::to_string(m_Exponent); }
    std::string GetBigNumberFormat() const; // as shown: "12.345M"
    // How far this is on the way to the target, from 0 to 1, for progress bars.
    float GetProgressRatio(const ZimzimNumber& progressTarget) const;

private:
    static constexpr int MaxGroups = 10; // that are kept
    struct Expanded;

    ZimzimNumber(const Groups::Words& groups, int exponent)
        : m_Groups(groups)
        , m_Exponent(exponent)
    {
    }
    // No group is too many, and none is missing that the exponent stands for.
    static bool IsWhole(const Groups::Words& groups, int exponent)
    {
        uint64_t last = groups.high >> (MaxGroups - 1 - Groups::Words::InEach) * Groups::Bits; // and what is above it
        return last < 1000 && (last || exponent == 0);
    }
    static ZimzimNumber AddUnlike(const ZimzimNumber& a, const ZimzimNumber& b);
    static int CompareUnlike(const ZimzimNumber& a, const ZimzimNumber& b);
    static ZimzimNumber Load(DigitGroups groups, int zeros, int length);
    static ZimzimNumber AddAmounts(const ZimzimNumber& a, const ZimzimNumber& b);
    static ZimzimNumber SubtractAmounts(const ZimzimNumber& larger, const ZimzimNumber& smaller);
    ZimzimNumber Amount() const;

    Groups::Words m_Groups;
    int m_Exponent = 0;
    bool m_Negative = false;
};
