/*
 * Shows the days of a calendar and collects the one that is due while its tile is being filled.
 * ShowDay asks CollectIfDue for the state, hands it to the tile and, for a day just collected,
 * schedules Celebrate, which works on the tile kept in m_Collected.
 */
#include "game/progression/LoginCalendar.h"
#include "engine/ui/Rect.h"
#include "game/core/TimeUtility.h"
#include "game/presentation/SoundMusicManager.h"

void LoginCalendar::ShowDay(Ref<UI_CalendarRewards_Item> item, const CalendarData& data, int lastDay, bool isDue)
{
    constexpr double Apart = 0.04, Appearing = 0.2;
    Status status = CollectIfDue(data, lastDay, isDue);
    // Day 5 gets a delay of 0.04 * 5 = 0.2 and, if just collected, is celebrated at 0.4.
    item->Init(status, data, Apart * data.m_Day);
    if (status != Status::NOW_COLLECTING)
        return;
    m_Collected = item;
    CallLater<&LoginCalendar::Celebrate>(Apart * data.m_Day + Appearing);
}

LoginCalendar::Status LoginCalendar::CollectIfDue(const CalendarData& data, int lastDay, bool isDue) const
{
    // With a lastDay of 3, days 1 and 2 are collected and day 4 is not.
    if (data.m_Day != lastDay)
        return data.m_Day < lastDay ? Status::COLLECTED : Status::NOT_COLLECTED;
    if (!isDue)
        return Status::TODAY_COLLECTED;
    Collect(data, TimeUtility::GetUnixTimeStampToDate(TimeUtility::GetCurrentUnixTimestamp(), 0));
    return IsDue() ? Status::NOT_COLLECTED : Status::NOW_COLLECTING; // what can't be paid is still due
}

void LoginCalendar::Celebrate()
{
    Rect* tile = Rect::Of(m_Collected->Object());
    Rect::Of(*m_Won)->SetSize(tile->Size());
    for (auto& mark : { m_Rays, m_Won }) {
        mark->SetPosition(tile->Object().Position());
        mark->SetActive(true);
    }
    m_Collected->PopReward();
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISpawnBuilding);
}
