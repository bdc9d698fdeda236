#pragma once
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
    ZimzimNumber(int64_t number)
        : m_Digits(number < 0 ? -uint64_t(number) : uint64_t(number))
        , m_Negative(number < 0)
    {
    }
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
        Digits sum = a.m_Digits + b.m_Digits;
        if (a.m_Exponent == b.m_Exponent && !(a.m_Negative | b.m_Negative) && IsWhole(sum, a.m_Exponent))
            return ZimzimNumber(sum, a.m_Exponent);
        return AddUnlike(a, b);
    }
    // The larger minus the smaller.
    friend ZimzimNumber operator-(const ZimzimNumber& a, const ZimzimNumber& b)
    {
        Digits difference = a.m_Digits > b.m_Digits ? a.m_Digits - b.m_Digits : b.m_Digits - a.m_Digits;
        if (a.m_Exponent == b.m_Exponent && !(a.m_Negative | b.m_Negative) && IsWhole(difference, a.m_Exponent))
            return ZimzimNumber(difference, a.m_Exponent);
        return SubtractUnlike(a, b);
    }
    friend ZimzimNumber operator*(const ZimzimNumber& a, const ZimzimNumber& b);
    friend ZimzimNumber operator*(const ZimzimNumber& a, float factor);
    void Pow(int power);

    // -1, 0 or 1, by value.
    static int Comparison(const ZimzimNumber& a, const ZimzimNumber& b)
    {
        if (a.m_Exponent != b.m_Exponent || a.m_Negative || b.m_Negative)
            return CompareUnlike(a, b);
        return (a.m_Digits > b.m_Digits) - (a.m_Digits < b.m_Digits);
    }
    friend bool operator==(const ZimzimNumber& a, const ZimzimNumber& b) { return Comparison(a, b) == 0; }
    friend auto operator<=>(const ZimzimNumber& a, const ZimzimNumber& b) { return Comparison(a, b) <=> 0; }

    std::string GetValueString() const; // as stored: "12.345.678"
    std::string GetExponentString() const { return std::to_string(m_Exponent); }
    std::string GetBigNumberFormat() const; // as shown: "12.345M"
    // How far this is on the way to the target, from 0 to 1, for progress bars.
    float GetProgressRatio(const ZimzimNumber& progressTarget) const;

private:
    using Digits = unsigned __int128;
    static constexpr int MaxGroups = 10; // that are kept
    static constexpr Digits End = Digits(1'000'000'000'000'000) * 1'000'000'000'000'000; // has one more

    ZimzimNumber(Digits digits, int exponent)
        : m_Digits(digits)
        , m_Exponent(exponent)
    {
    }
    // No group is too many, and none is missing that the exponent stands for.
    static bool IsWhole(Digits digits, int exponent) { return digits < End && (digits >= End / 1000 || exponent == 0); }
    static ZimzimNumber AddUnlike(const ZimzimNumber& a, const ZimzimNumber& b);
    static ZimzimNumber SubtractUnlike(const ZimzimNumber& a, const ZimzimNumber& b);
    static int CompareUnlike(const ZimzimNumber& a, const ZimzimNumber& b);
    static ZimzimNumber Load(unsigned _BitInt(256) digits, int zeros, int length);
    static ZimzimNumber AddAmounts(const ZimzimNumber& a, const ZimzimNumber& b);
    static ZimzimNumber SubtractAmounts(const ZimzimNumber& larger, const ZimzimNumber& smaller);
    ZimzimNumber Amount() const;
    int Zeros() const { return m_Exponent / 3; } // groups of them that follow the digits
    int Length() const { return GetNumberCount() + Zeros(); }

    Digits m_Digits = 0;
    int m_Exponent = 0;
    bool m_Negative = false;
};
