#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "tests/GameTest.h"

namespace {

class CalendarTest : public GameTest {
protected:
    PlayerPreferenceInterface& Store() { return *PlayerPreferenceInterface::Instance(); }
    int OpenAndCount() // the gems that it pays
    {
        int before = UserAccountManager::Instance()->GetGems();
        Tap("Menu/Calendar");
        Step(1);
        EXPECT_EQ(OpenScreens(), "UI_CalendarRewards");
        Tap("UI_CalendarRewards/Close");
        return UserAccountManager::Instance()->GetGems() - before;
    }
};

TEST_F(CalendarTest, EachDayBeginsWithAGiftAndMidnightBringsTheNext)
{
    Quit();
    m_HasTodaysGift = false;
    SetClock("05/22/2019 23:58:00");
    StartGame();
    Step(1);
    EXPECT_EQ(OpenScreens(), "UI_CalendarRewards"); // by itself
    EXPECT_TRUE(IsShown("UI_CalendarRewards/Won"));
    EXPECT_EQ(UserAccountManager::Instance()->GetGems(), 30);
    Tap("UI_CalendarRewards/Close");
    EXPECT_EQ(OpenAndCount(), 0);
    SetClock("05/23/2019 00:00:00");
    EXPECT_EQ(OpenAndCount(), 10);
    EXPECT_EQ(OpenAndCount(), 0);
    SetClock("05/22/2019 23:59:30"); // set back, and forth again
    EXPECT_EQ(OpenAndCount(), 0);
    SetClock("05/23/2019 00:00:30");
    EXPECT_EQ(OpenAndCount(), 0);
}

TEST_F(CalendarTest, AFinishedWeekLeadsToTheNextAndTheLastOneToTheFirst)
{
    for (auto [id, next, gems] : { std::tuple(1001, 1002, 10), std::tuple(1008, 1001, 30) }) {
        Store().SetCalendarId(id);
        Store().SetLastCalendarDay(7);
        Store().SetLastCollectedCalendarDate("05/20/2019");
        EXPECT_EQ(OpenAndCount(), gems);
        EXPECT_EQ(Store().GetCalendarId(), next);
        EXPECT_EQ(Store().GetLastCalendarDay(), 1);
    }
}

}
