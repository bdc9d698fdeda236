#include "game/progression/CalendarDataManager.h"
#include "engine/base/Strings.h"
#include "game/core/GlobalEvents/Loading.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/TimeUtility.h"
#include "game/player/PlayerPreferenceInterface.h"

COMPONENT(CalendarDataManager);

namespace {

double ThisMidnight()
{
    return TimeUtility::GetMidnight(TimeUtility::GetUnixTimeStampToDate(TimeUtility::GetCurrentUnixTimestamp(), 0));
}

// Once a local day. A clock that was set back has to come past the last collection again.
bool IsAfterDay(const std::string& lastCollectedDate)
{
    return ThisMidnight() > TimeUtility::GetMidnight(lastCollectedDate);
}

bool IsOfAnEarlierSeason(const std::string& lastCollectedDate)
{
    constexpr double LongestSeason = 60 * 86400.0; // seconds; the same one comes again next year
    double last = TimeUtility::GetMidnight(lastCollectedDate);
    return last > 0 && ThisMidnight() - last > LongestSeason;
}

}

bool CalendarData::PopulateData(std::span<const std::string_view> columns)
{
    if (columns.size() < 5) {
        Log::Error("[CalendarData] Columns length is < 5. Length found: {}", columns.size());
        return false;
    }
    auto id = ToInt(columns[0]), day = ToInt(columns[1]), amount = ToInt(columns[4]);
    auto type = EnumFromName<RewardTypeEnum>(columns[2]);
    const std::pair<bool, std::string_view> checks[]
        = { { bool(id), "column[0] as int" }, { bool(day), "column[1] as int" },
              { bool(type), "column[2] as RewadTypeEnum" }, { bool(amount), "column[4] as int" } };
    for (auto [good, what] : checks) {
        if (good)
            continue;
        Log::Error("[CalendarData, PopulateData] Unable to parse {}!", what);
        return false;
    }
    m_CalendarId = *id;
    m_Day = *day;
    m_RewardType = *type;
    m_RewardUniqueId = columns[3];
    m_RewardAmount = *amount;
    return true;
}

void CalendarDataManager::OnStart()
{
    Load(*m_NormalCalendarData);
    Load(*m_SeasonalCalendarData);
    GlobalEvents::SendCalendarDataLoaded();
}

void CalendarDataManager::Load(const TextAsset& table)
{
    auto lines = Split(table.m_Text, "\r\n");
    for (size_t i = 1; i < lines.size(); ++i) { // the first one names the columns
        CalendarData day;
        if (day.PopulateData(Split(lines[i], "\t")))
            m_CalendarDataDict[day.m_CalendarId].push_back(std::move(day));
    }
}

const std::vector<CalendarData>& CalendarDataManager::GetCalendarDataList(int calendarId) const
{
    static const std::vector<CalendarData> none;
    auto found = m_CalendarDataDict.find(calendarId);
    return found == m_CalendarDataDict.end() ? none : found->second;
}

int CalendarDataManager::GetSeasonalCalendarId(CurrentSeason season)
{
    return season == CurrentSeason::DEFAULT ? -1 : 2000 + int(season);
}

bool CalendarDataManager::IsCalendarRewardAvailable() const
{
    return IsAfterDay(PlayerPreferenceInterface::Instance()->GetLastCollectedCalendarDate());
}

bool CalendarDataManager::IsSeasonalCalendarRewardAvailable() const
{
    int calendarId = GetSeasonalCalendarId(Global_GameSettings::Instance()->m_CurrentSeason);
    if (!IsCalendarIdExists(calendarId))
        return false;
    auto saved = PlayerPreferenceInterface::Instance();
    if (calendarId != saved->GetSeasonalCalendarId()
        || IsOfAnEarlierSeason(saved->GetLastCollectedSeasonalCalendarDate()))
        saved->ResetSeasonalCalendar(calendarId);
    return IsAfterDay(saved->GetLastCollectedSeasonalCalendarDate());
}
