#pragma once
#include "game/core/RewardTypeEnum.h"
#include "game/core/Singleton.h"

class CalendarData;

// Pays what the player has won: from calendars, achievements, quests and mail.
class Rewards : public Singleton<Rewards> {
public:
    // The name is that of a troop or building. False when there is no such reward: nothing was paid.
    bool GetReward(RewardTypeEnum type, int amount, const std::string& technicalName);
    // What is left of other seasons' money becomes Koins.
    void ConvertSeasonalCurrencyToKoins();

private:
    void OnEnable() override;
    void OnCollectCalendarRewardReceived(const CalendarData& data, const std::string& shortDate);
    void OnCollectSeasonalCalendarRewardReceived(const CalendarData& data, const std::string& shortDate);
    bool PayDay(const CalendarData& data, bool isAvailable);
};
