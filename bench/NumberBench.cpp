/*
 * Times operations of ZimzimNumber on amounts of about 1e3, 1e30 and 1e300, so that the cost can
 * be compared across sizes. Measure registers one benchmark for each size, and the initializer of
 * s_Registered calls it for each operation before the benchmarks are run.
 */
#include "game/core/ZimzimNumber.h"
#include <array>
#include <benchmark/benchmark.h>
#include <functional>

namespace {

// Amounts of one size with other digits each, so that no answer can be guessed.
using Amounts = std::array<ZimzimNumber, 64>;

Amounts MakeAmounts(int exponent)
{
    Amounts amounts;
    for (int i = 0; i < int(amounts.size()); ++i) {
        // The result has exponent + 1 digits: for exponent 3 and i = 1, "819" and "2" give 8192.
        // The exponent must be at least 2.
        auto digits = std::to_string(100 + (i * 7919) % 900) + std::string(exponent - 2, char('1' + i % 9));
        amounts[size_t(i)] = ZimzimNumber(digits, 0);
    }
    return amounts;
}

template <class Work> void Measure(const char* name, Work work)
{
    for (int exponent : { 3, 30, 300 }) {
        auto title = std::string("Number/") + name + "/1e" + std::to_string(exponent);
        benchmark::RegisterBenchmark(title.c_str(), [=](benchmark::State& state) {
            const Amounts amounts = MakeAmounts(exponent);
            // 64 amounts make 63 neighbouring pairs; counting them as a batch makes the reported
            // time that of one operation.
            while (state.KeepRunningBatch(amounts.size() - 1))
                for (size_t i = 1; i < amounts.size(); ++i)
                    benchmark::DoNotOptimize(work(amounts[i - 1], amounts[i]));
        });
    }
}

const bool s_Registered = [] {
    Measure("add", std::plus<ZimzimNumber>());
    Measure("sub", std::minus<ZimzimNumber>());
    Measure("mul", std::multiplies<ZimzimNumber>());
    Measure("mulf", [](const ZimzimNumber& a, const ZimzimNumber&) { return a * 1.07f; });
    Measure("cmp", [](const ZimzimNumber& a, const ZimzimNumber& b) { return ZimzimNumber::Comparison(a, b); });
    Measure("format", [](const ZimzimNumber& a, const ZimzimNumber&) { return a.GetBigNumberFormat(); });
    return true;
}();

}
