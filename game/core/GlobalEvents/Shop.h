#pragma once
#include "game/core/GlobalEvents/Event.h"

class CalendarData;

// The shop, adverts and calendars.
namespace GlobalEvents {

EVENT(OnShopLoaded, SendShopDataLoaded)
EVENT(OnAdFinished, SendAdFinishedEvent, int) // the advert's kind
EVENT(OnCollectCalendarReward, SendCollectCalendarRewardEvent, const CalendarData&, Text) // the day, its short date
EVENT(OnCollectSeasonalCalendarReward, SendCollectSeasonalCalendarRewardEvent, const CalendarData&, Text)

}
