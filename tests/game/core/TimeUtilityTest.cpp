#include "game/core/TimeUtility.h"
#include <gtest/gtest.h>

namespace {

class TimeUtilityTest : public testing::Test {
protected:
    TimeUtilityTest()
    {
        setenv("TZ", "Asia/Singapore", 1); // UTC+8
        tzset();
    }
};

TEST_F(TimeUtilityTest, ATextThatIsNoMomentIsNeverTakenForOne)
{
    std::pair<const char*, double> cases[] = {
        { "12/31/2018 23:59:59", 1546271999 },
        { "2/29/2020 0:00:00", 1582905600 },
        { "2/29/2019 0:00:00", -1 },
        { "13/01/2019 00:00:00", -1 },
        { "12/31/2018 24:00:00", -1 },
        { "12/31/2018", -1 },
        { "12/31/2018 23:59", -1 },
        { "12/x/2018 23:59:59", -1 },
        { "", -1 },
    };
    for (auto [text, moment] : cases)
        EXPECT_EQ(TimeUtility::GetCurrentUnixTimestampByDateTime(text), moment) << text;
}

TEST_F(TimeUtilityTest, ASeasonEndsWithTheFirstSecondOfItsLastDay)
{
    std::pair<const char*, CurrentSeason> cases[] = {
        { "01/14/2019 00:00:00", CurrentSeason::CHRISTMAS },
        { "01/14/2019 00:00:01", CurrentSeason::CHINESENEWYEAR },
        { "03/11/2019 00:00:00", CurrentSeason::CHINESENEWYEAR },
        { "03/11/2019 00:00:01", CurrentSeason::DEFAULT },
    };
    for (auto [text, season] : cases)
        EXPECT_EQ(TimeUtility::GetLastEvent(TimeUtility::GetCurrentUnixTimestampByDateTime(text)), season) << text;
}

}
