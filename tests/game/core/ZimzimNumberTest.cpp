#include "game/core/ZimzimNumber.h"
#include "engine/base/Log.h"
#include <cmath>
#include <gtest/gtest.h>
#include <random>
#include <vector>

namespace {

std::string Stored(const ZimzimNumber& number)
{
    return number.GetValueString() + (number.GetExponent() ? " e" + number.GetExponentString() : "");
}

ZimzimNumber Number(std::string_view text, int exponent = 0)
{
    return ZimzimNumber(text, exponent);
}

ZimzimNumber Power(ZimzimNumber number, int power)
{
    number.Pow(power);
    return number;
}

// The same arithmetic done by hand on any number of groups, the highest first.
class LongNumber {
public:
    explicit LongNumber(const ZimzimNumber& number)
    {
        std::string digits;
        for (char c : number.GetValueString())
            if (c != '.')
                digits += c;
        digits.append(number.GetExponent(), '0');
        digits.insert(0, (3 - digits.size() % 3) % 3, '0');
        for (size_t i = 0; i < digits.size(); i += 3)
            m_Groups.push_back(std::stoi(digits.substr(i, 3)));
    }

    LongNumber Add(const LongNumber& other, int sign) const
    {
        LongNumber sum = *this;
        auto& groups = sum.m_Groups;
        while (groups.size() < other.m_Groups.size())
            groups.insert(groups.begin(), 0);
        for (size_t i = 1; i <= other.m_Groups.size(); ++i)
            groups[groups.size() - i] += sign * other.m_Groups[other.m_Groups.size() - i];
        return sum.Carried();
    }
    LongNumber Times(const LongNumber& other) const
    {
        LongNumber product = *this;
        product.m_Groups.assign(m_Groups.size() + other.m_Groups.size() - 1, 0);
        for (size_t i = 0; i < m_Groups.size(); ++i)
            for (size_t k = 0; k < other.m_Groups.size(); ++k)
                product.m_Groups[i + k] += m_Groups[i] * other.m_Groups[k];
        return product.Carried();
    }
    LongNumber Times(float factor) const
    {
        LongNumber product = *this;
        int64_t rest = 0;
        for (auto& group : product.m_Groups) {
            float exact = float(group) * factor;
            group = int64_t(exact) + rest;
            rest = int64_t((exact - float(int64_t(exact))) * 1000);
        }
        return product.Carried();
    }
    std::string Stored(bool dropLeadingZeros = true) const
    {
        auto groups = m_Groups;
        auto dropZeros = [&] {
            while (groups.size() > 1 && groups[0] == 0)
                groups.erase(groups.begin());
        };
        if (dropLeadingZeros)
            dropZeros();
        int exponent = std::max(0, int(groups.size()) - 10) * 3;
        groups.resize(std::min<size_t>(groups.size(), 10));
        dropZeros();
        std::string text = fmt::format("{}", groups[0]);
        for (size_t i = 1; i < groups.size(); ++i)
            text += fmt::format(".{:03}", groups[i]);
        return text + (exponent && text != "0" ? fmt::format(" e{}", exponent) : "");
    }
    auto operator<=>(const LongNumber& other) const
    {
        auto a = m_Groups, b = other.m_Groups;
        a.insert(a.begin(), std::max(a.size(), b.size()) - a.size(), 0);
        b.insert(b.begin(), a.size() - b.size(), 0);
        return a <=> b;
    }

private:
    LongNumber& Carried()
    {
        for (size_t i = m_Groups.size() - 1; i > 0; --i) {
            int64_t carry = (m_Groups[i] - (m_Groups[i] < 0 ? 999 : 0)) / 1000;
            m_Groups[i - 1] += carry;
            m_Groups[i] -= carry * 1000;
        }
        while (m_Groups[0] > 999) {
            int64_t carry = m_Groups[0] / 1000;
            m_Groups[0] %= 1000;
            m_Groups.insert(m_Groups.begin(), carry);
        }
        return *this;
    }

    std::vector<int64_t> m_Groups;
};

TEST(ZimzimNumberTest, Arithmetic)
{
    const std::string Nines = "999.999.999.999.999.999.999.999.999.999"; // all that is kept
    struct {
        ZimzimNumber result;
        std::string expected;
    } cases[] = {
        { ZimzimNumber(999'999) + 1, "1.000.000" },
        { ZimzimNumber(5) - 8, "3" },
        { ZimzimNumber(1000) - 1, "999" },
        { ZimzimNumber(7) * 0.3f, "2" },
        { ZimzimNumber(1500) * 1.5f, "2.250" },
        { ZimzimNumber(999) * 5000, "4.995.000" },
        { ZimzimNumber(3) * 2e16f, "60.000.001.635.385.344" }, // three times the nearest float
        { Number(Nines) * Number(Nines), "999.999.999.999.999.999.999.999.999.998 e30" },
        { Number(Nines) * 1, Nines }, // one below the next group
        { Number(Nines) * 1.5f, "1.499.999.999.999.999.999.999.999.999 e3" },
        { Power(2, 10), "1.024" },
        { Power(7, 0), "1" },
        { Power(1000, 12), "1.000.000.000.000.000.000.000.000.000 e9" },
        { Number("1.2.3.4.5.6.7.8.9.10.11.12"), "1.002.003.004.005.006.007.008.009.010 e6" },
        { Number("786084"), "786.084" },
        { Number("12,5000000000"), "12.005.000.000.000" },
        { Number("0.0.7"), "7" },
        { Number(""), "0" },
        { Number("1", 300) - 1, "999.999.999.999.999.999.999.999.999.999 e270" },
    };
    for (const auto& [result, expected] : cases)
        EXPECT_EQ(Stored(result), expected);
}

TEST(ZimzimNumberTest, AgreesWithLongArithmetic)
{
    std::mt19937 random(7);
    auto below = [&](int limit) { return int(random() % limit); };
    auto any = [&] {
        std::string text = std::to_string(below(999) + 1);
        int groups = below(10) + 1;
        for (int i = 1; i < groups; ++i)
            text += fmt::format(".{:03}", below(3) ? below(1000) : below(2) * 999);
        return ZimzimNumber(text, groups == 10 ? below(4) * 3 : below(8) ? 0 : below(8));
    };
    for (int i = 0; i < 20'000; ++i) {
        ZimzimNumber a = any(), b = below(4) ? any() : a + below(3);
        float factor = below(2) ? float(below(100'000)) / 100 : std::exp(float(below(36)));
        LongNumber x(a), y(b);
        SCOPED_TRACE(Stored(a) + " and " + Stored(b) + " and " + std::to_string(factor));
        ASSERT_EQ(a <=> b, x <=> y);
        ASSERT_EQ(Stored(a + b), x.Add(y, 1).Stored());
        ASSERT_EQ(Stored(a - b), x < y ? y.Add(x, -1).Stored() : x.Add(y, -1).Stored());
        ASSERT_EQ(Stored(a * b), x.Times(y).Stored());
        ASSERT_EQ(Stored(a * factor), x.Times(factor).Stored(false));
    }
}

TEST(ZimzimNumberTest, PricesGrowByAFactorToTheHundredth)
{
    ZimzimNumber price = ZimzimNumber(1000) * std::pow(1.2f, 100.0f);
    EXPECT_EQ(price.GetBigNumberFormat(), "82.818B"); // 1.2^100 is 82,817,974.5
}

TEST(ZimzimNumberTest, Shown)
{
    std::pair<ZimzimNumber, std::string> cases[] = {
        { 0, "0" },
        { 999, "999" },
        { 1005, "1.005K" },
        { 999'999, "999.999K" },
        { Number("12345678"), "12.345M" },
        { Number("999.999", 2), "99.999M" },
        { Number("1", 0) * 1e9f, "1.000B" },
        { Number("1000000000000000"), "1.000aa" },
        { Power(10, 27), "1.000ae" },
        { Power(10, 96), "1.000bb" },
    };
    for (const auto& [number, expected] : cases)
        EXPECT_EQ(number.GetBigNumberFormat(), expected);
}

TEST(ZimzimNumberTest, ReadsSpreadsheets)
{
    std::pair<const char*, const char*> cases[] = {
        { "1.5E+12", "1.500.000.000.000" },
        { "2e-08", "200.000.000" },
        { "1.5", "1" },
        { "786084000000", "786.084.000.000" },
        { "1234.5678E+02", "123.456" },
        { "1.05E+03", "1.050" },
        { "1E+33", "1.000.000.000.000.000.000.000.000.000 e6" },
        { "1E+06", "1.000.000" },
    };
    for (auto [text, expected] : cases) {
        ZimzimNumber number = 5;
        number.InitWithFloatExponentString(text);
        EXPECT_EQ(Stored(number), expected) << text;
    }
}

TEST(ZimzimNumberTest, ProgressIsAlwaysFromZeroToOne)
{
    struct {
        ZimzimNumber own, target;
        float ratio;
    } cases[] = {
        { 500, 1000, 0.5f },
        { 5, 1000, 0 },
        { 1500, 1000, 1 },
        { 0, 0, 1 },
        { 0, 7, 0 },
        { -5, 7, 0 },
        { Number("5", 300), Number("2", 301), 0.25f },
    };
    for (const auto& [own, target, ratio] : cases)
        EXPECT_FLOAT_EQ(own.GetProgressRatio(target), ratio) << Stored(own) << " of " << Stored(target);
}

TEST(ZimzimNumberTest, FaultsAreReportedAndNeverLoseKoins)
{
    std::vector<std::string> errors;
    Log::s_Sink = [&](LogLevel, std::string_view line) { errors.emplace_back(line.substr(0, line.find('\n'))); };
    ZimzimNumber koins = 1500;
    EXPECT_EQ(Stored(koins * NAN), "1.500");
    EXPECT_EQ(Stored(koins * INFINITY), "1.500");
    EXPECT_TRUE((koins * -2.0f).HasErrors());
    EXPECT_EQ(Stored(koins + -500), "1.000");
    EXPECT_EQ(Stored(Number("1.x.2")), "1.002");
    Log::s_Sink = nullptr;
    std::vector<std::string> expected(3, "ZimzimNumberError: Multiplication");
    expected.push_back("ZimzimNumber(string number, int exponent) Parse Error :");
    EXPECT_EQ(errors, expected);
}

}
