/*
 * Checks a table of durations: negative ones read 0s, 59.5 rounds to 60s without becoming a
 * minute, and 86700, a day and five minutes, reads just 1d.
 */
#include "game/unused/UI_ProductionDisplayMappingScript.h"
#include <gtest/gtest.h>

TEST(ProductionDisplayTest, TimesShowTheirTwoLargestUnits)
{
    const std::pair<float, const char*> cases[] = { { -5, "0s" }, { 45, "45s" }, { 59.5f, "60s" }, { 65, "1m" },
        { 75, "1m 15s" }, { 3600, "1h" }, { 3660, "1h 1m" }, { 86400, "1d" }, { 90000, "1d 1h" }, { 86700, "1d" } };
    for (auto& [seconds, text] : cases)
        EXPECT_EQ(UI_ProductionDisplayMappingScript::TimeText(seconds), text);
}
