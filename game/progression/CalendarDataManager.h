#pragma once
#include "game/core/CurrentSeason.h"
#include "game/core/RewardTypeEnum.h"
#include "game/core/Singleton.h"
#include <map>
#include <span>

// A day of a login calendar.
class CalendarData {
public:
    // From the five columns of the table. False, after it has said why, when one can't be read.
    bool PopulateData(std::span<const std::string_view> columns);

    int m_CalendarId = 0, m_Day = 0; // from 1
    RewardTypeEnum m_RewardType = RewardTypeEnum::NONE;
    std::string m_RewardUniqueId; // of a troop or building
    int m_RewardAmount = 0;
};

// The login calendars: a reward a day, one after the other, and a second row of them while a season lasts.
class CalendarDataManager : public Singleton<CalendarDataManager> {
public:
    const std::vector<CalendarData>& GetCalendarDataList(int calendarId) const; // empty for an unknown one
    static int GetSeasonalCalendarId(CurrentSeason season); // -1 outside a season
    bool IsCalendarIdExists(int calendarId) const { return m_CalendarDataDict.contains(calendarId); }

    // Whether today's reward can be taken.
    bool IsCalendarRewardAvailable() const;
    // The same for the running season, whose calendar begins anew when the stored one is another's or last year's.
    bool IsSeasonalCalendarRewardAvailable() const;

private:
    Fields Bound() override { return { FIELD(m_NormalCalendarData), FIELD(m_SeasonalCalendarData) }; }
    void OnStart() override;
    void Load(const TextAsset& table);

    Ref<TextAsset> m_NormalCalendarData, m_SeasonalCalendarData;
    std::map<int, std::vector<CalendarData>> m_CalendarDataDict;
};
