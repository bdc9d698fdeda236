#include "engine/base/Random.h"
#include <gtest/gtest.h>

TEST(Random, WholeNumbersShareTheRangeEvenlyAlsoBelowZero)
{
    const std::pair<double, int> draws[] = { { 0, -2 }, { 0.2, -2 }, { 0.3, -1 }, { 0.6, 0 }, { 0.8, 1 }, { 1, 1 } };
    for (auto [part, number] : draws) {
        ::Random::Script({ part });
        EXPECT_EQ(::Random::Range(-2, 2), number) << part;
    }
}
