#include "game/player/Rewards.h"
#include "game/core/GlobalEvents/Shop.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/progression/CalendarDataManager.h"
#include "tests/GameTest.h"

namespace {

class RewardsTest : public GameTest {
protected:
    UserAccountManager& Player() { return *UserAccountManager::Instance(); }
    PlayerPreferenceInterface& Store() { return *PlayerPreferenceInterface::Instance(); }
};

TEST_F(RewardsTest, EachKindArrivesWhereItBelongs)
{
    auto rewards = Rewards::Instance();
    int gems = Player().GetGems();
    EXPECT_TRUE(rewards->GetReward(RewardTypeEnum::GEMS, 50, ""));
    EXPECT_EQ(Player().GetGems(), gems + 50);

    const std::string house = "ZIM_BUILD_SMOL_ICECREAM_01_BLUE", panda = "ZIM_TROOP_SMOL_PANDA_01";
    EXPECT_TRUE(rewards->GetReward(RewardTypeEnum::BUILDINGS, 3, house));
    EXPECT_EQ(Player().m_UserData.GetSpecificBuildingOwnedCount(house), 3);
    EXPECT_EQ(Player().m_UserData.GetSpecificBuildingPlacedCount(house), 0); // they wait in the inventory
    ZimzimNumber rate = KoinsGenerationManager::Instance()->GetFinalActiveRate();
    EXPECT_TRUE(rewards->GetReward(RewardTypeEnum::TROOPS, 1, panda));
    EXPECT_EQ(Player().m_UserData.GetSpecificTroopOwnedCount(panda), 1);
    EXPECT_EQ(KoinsGenerationManager::Instance()->GetFinalActiveRate(), rate * 3.0f);

    EXPECT_FALSE(rewards->GetReward(RewardTypeEnum::NONE, 1, ""));
    EXPECT_FALSE(rewards->GetReward(RewardTypeEnum::TROOPS, 1, "ZIM_TROOP_NOBODY"));
    EXPECT_FALSE(rewards->GetReward(RewardTypeEnum::BUILDINGS, 1, "../Troops"));
    EXPECT_EQ(m_Log.TakeErrors().size(), 3u);
}

TEST_F(RewardsTest, AFullPurseStaysFull)
{
    constexpr int Most = std::numeric_limits<int>::max();
    SetClock("03/01/2020 12:00:00"); // there is a season
    Quit();
    StartGame();
    Player().IncrementGems(10);
    Player().IncrementSeasonalCurrency(10);
    Player().IncrementPrestigeCurrency(10);
    for (RewardTypeEnum type : { RewardTypeEnum::GEMS, RewardTypeEnum::SEASONALS })
        Rewards::Instance()->GetReward(type, Most, "");
    Player().IncrementPrestigeCurrency(Most);
    EXPECT_EQ(Player().GetGems(), Most);
    EXPECT_EQ(Player().GetSeasonalCurrency(), Most);
    EXPECT_EQ(Player().GetAvailablePrestigeCurrency(), Most);
    EXPECT_EQ(Player().GetLifetimePrestigeCurrency(), Most);
    Player().DecrementGems(5);
    EXPECT_EQ(Player().GetGems(), Most - 5);
}

TEST_F(RewardsTest, ASeasonsMoneyThatComesOutsideOfOneBecomesKoinsAtOnce)
{
    ZimzimNumber koins = Player().GetKoins(), rate = KoinsGenerationManager::Instance()->GetFinalActiveRate();
    for (int letter = 0; letter < 2; ++letter)
        Rewards::Instance()->GetReward(RewardTypeEnum::SEASONALS, 20, "");
    Step();
    Step();
    EXPECT_EQ(Player().GetKoins(), koins + rate * 120.0f); // three taps for each
    EXPECT_EQ(Player().GetSeasonalCurrency(), 0);
    EXPECT_EQ(OpenScreens(), "UI_Popup");
}

TEST_F(RewardsTest, ADayOfTheCalendarPaysOnce)
{
    Store().SetLastCollectedCalendarDate("");
    int gems = Player().GetGems();
    CalendarData day { .m_CalendarId = 1002, .m_Day = 3, .m_RewardType = RewardTypeEnum::GEMS, .m_RewardAmount = 20 };
    GlobalEvents::SendCollectCalendarRewardEvent(day, "05/21/2019");
    GlobalEvents::SendCollectCalendarRewardEvent(day, "05/21/2019");
    EXPECT_EQ(Player().GetGems(), gems + 20);
    EXPECT_EQ(Store().GetCalendarId(), 1002);
    EXPECT_EQ(Store().GetLastCalendarDay(), 3);

    SetClock("05/22/2019 00:00:00");
    day.m_RewardType = RewardTypeEnum::NONE; // can't be paid: it stays to be collected
    GlobalEvents::SendCollectCalendarRewardEvent(day, "05/22/2019");
    EXPECT_EQ(m_Log.TakeErrors().size(), 2u);
    EXPECT_TRUE(CalendarDataManager::Instance()->IsCalendarRewardAvailable());
}

TEST_F(RewardsTest, MoneyOfPastSeasonsBecomesKoinsWhenANewOneHasBegun)
{
    Store().SetSeasonalCurrency(CurrentSeason::CHRISTMAS, 40);
    Store().SetSeasonalCurrency(CurrentSeason::SPRING, 7);
    ZimzimNumber koins = Player().GetKoins();
    Quit();
    SetClock("03/01/2020 12:00:00");
    StartGame();
    ZimzimNumber rate = KoinsGenerationManager::Instance()->GetFinalActiveRate();
    EXPECT_EQ(Player().GetKoins(), koins + rate * 120.0f); // three taps for each
    EXPECT_EQ(Store().GetSeasonalCurrency(CurrentSeason::CHRISTMAS), 0);
    EXPECT_EQ(Player().GetSeasonalCurrency(), 7);
    EXPECT_EQ(OpenScreens(), "UI_Popup"); // it says so, and only then the calendar opens
    Step(0.6);
    PressBackKey();
    Step(0.5);
    EXPECT_EQ(OpenScreens(), "UI_SeasonalCalendarRewards");
    EXPECT_EQ(Player().GetSeasonalCurrency(), 7 + 40);
}

}
