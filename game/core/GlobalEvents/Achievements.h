/*
 * Declares the events for achievement progress, completion and collection, the daily ones
 * included. Each EVENT line yields an event object and a raiser that forwards its arguments to the
 * handlers.
 */
#pragma once
#include "game/core/GlobalEvents/Event.h"

class ZimzimNumber;

namespace GlobalEvents {

// Text is a reference to a constant string, so a handler that needs the category after it returns
// must copy it.
EVENT(OnAchievementProgress, SendAchievementProgressEvent, Text, int) // category, increment
EVENT(OnAchievementProgressKoinsEarned, SendAchievementProgressKoinsEarnedEvent, Text, const ZimzimNumber&)
EVENT(OnAchievementCompleted, SendAchievementCompleted)
EVENT(OnAllTimeAchievementCollected, SendAllTimeAchievementCollected)
EVENT(OnDailyAchievementProgress, SendDailyAchievementProgressEvent, Text) // one step for this id
EVENT(OnDailyAchievementTimeSpentProgress, SendDailyAchievementTimeSpentProgressEvent)
EVENT(OnDailyAchievementTimer, SendDailyAchievementTimerEvent)
EVENT(OnDailyAchievementsReset, SendDailyAchievementsReset) // a new day has begun
EVENT(OnDailyAchievementCompleted, SendDailyAchievementCompleted)
EVENT(OnDailyAchievementCollected, SendDailyAchievementCollected)
EVENT(OnAllDailyAchievementCleared, SendAllDailyAchievementCleared)

}
