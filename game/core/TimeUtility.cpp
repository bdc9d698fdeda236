#include "game/core/TimeUtility.h"
#include "engine/base/Strings.h"
#include "engine/scene/Time.h"
#include "game/player/PlayerPreferenceInterface.h"
#include <charconv>

namespace {
int ToIntWithinBounds(double number)
{
    return int(std::clamp(number, double(std::numeric_limits<int>::min()), double(std::numeric_limits<int>::max())));
}
}

double TimeUtility::GetCurrentUnixTimestamp()
{
    return Time::Unix();
}
int TimeUtility::GetCurrentTimeStampInSeconds()
{
    return ToIntWithinBounds(GetCurrentUnixTimestamp());
}

int TimeUtility::GetCurrentDay()
{
    return int(GetCurrentUnixTimestamp() / 86400);
}

double TimeUtility::GetLastUpdatedTimestamp()
{
    const std::string& stored = PlayerPreferenceInterface::Instance()->GetLastUpdatedTimeStamp();
    double number = 0;
    std::from_chars(stored.data(), stored.data() + stored.size(), number);
    return number > 0 && number < 1e11 ? number : 0; // "nan" is a number too
}

void TimeUtility::SetLastUpdatedTimestamp(double unixTimestamp)
{
    PlayerPreferenceInterface::Instance()->SetLastUpdatedTimeStamp(fmt::format("{:.15g}", unixTimestamp));
}

int TimeUtility::GetSecondsAway()
{
    return ToIntWithinBounds(std::nearbyint(GetCurrentUnixTimestamp() - GetLastUpdatedTimestamp()));
}

std::tm TimeUtility::GetUnixTimeStampToDateTime(double unixTimestamp, int dayOffset)
{
    auto seconds = std::time_t(std::floor(unixTimestamp));
    std::tm local {};
    localtime_r(&seconds, &local);
    if (dayOffset != 0) {
        local.tm_mday += dayOffset;
        local.tm_isdst = -1;
        std::mktime(&local);
    }
    return local;
}

std::string TimeUtility::GetUnixTimeStampToDate(double unixTimestamp, int dayOffset)
{
    std::tm date = GetUnixTimeStampToDateTime(unixTimestamp, dayOffset);
    return fmt::format("{:02}/{:02}/{:04}", date.tm_mon + 1, date.tm_mday, date.tm_year + 1900);
}

double TimeUtility::GetCurrentUnixTimestampByDateTime(const std::string& datetimeStr)
{
    auto parts = Split(datetimeStr, " ");
    if (parts.size() != 2)
        return -1;
    auto date = Split(parts[0], "/"), time = Split(parts[1], ":");
    if (date.size() != 3 || time.size() != 3)
        return -1;
    auto month = ToInt(date[0]), day = ToInt(date[1]), year = ToInt(date[2]);
    auto hour = ToInt(time[0]), minute = ToInt(time[1]), second = ToInt(time[2]);
    if (!month || !day || !year || !hour || !minute || !second)
        return -1;
    std::tm local {};
    local.tm_year = *year - 1900;
    local.tm_mon = *month - 1;
    local.tm_mday = *day;
    local.tm_hour = *hour;
    local.tm_min = *minute;
    local.tm_sec = *second;
    local.tm_isdst = -1;
    if (*hour < 0 || *hour > 23 || *minute < 0 || *minute > 59 || *second < 0 || *second > 59)
        return -1;
    auto moment = std::mktime(&local);
    bool isDate = local.tm_mday == *day && local.tm_mon == *month - 1; // 02/30 turns into a day of March
    return isDate ? double(moment) : -1;
}
double TimeUtility::GetMidnight(const std::string& date)
{
    return GetCurrentUnixTimestampByDateTime(date + " 00:00:00");
}

namespace {
constexpr int64_t UtcMark = int64_t(1) << 62, TicksInSecond = 10'000'000, TicksBeforeUnix = 621'355'968'000'000'000;
}

std::string TimeUtility::GetBinaryString(double unixTimestamp)
{
    return std::to_string((TicksBeforeUnix + int64_t(unixTimestamp * TicksInSecond)) | UtcMark);
}

double TimeUtility::GetDateTimeFromBinaryString(std::string_view stringDateTime)
{
    int64_t ticks = 0;
    auto [end, error] = std::from_chars(stringDateTime.data(), stringDateTime.data() + stringDateTime.size(), ticks);
    if (error != std::errc() || end != stringDateTime.data() + stringDateTime.size())
        return -1;
    return double((ticks & ~UtcMark) - TicksBeforeUnix) / TicksInSecond;
}

std::string TimeUtility::TimeToMinSecFormat(int seconds)
{
    return fmt::format("{}:{:02}", seconds / 60, seconds % 60);
}

std::string TimeUtility::TimeToHourMinSecFormat(int seconds)
{
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

CurrentSeason TimeUtility::GetLastEvent(double lastCloudSavedTimestamp)
{
    std::tm moment = GetUnixTimeStampToDateTime(lastCloudSavedTimestamp);
    auto isUpTo = [&](int year, int month, int day) {
        std::tm end { .tm_mday = day, .tm_mon = month - 1, .tm_year = year - 1900, .tm_isdst = -1 };
        std::tm local = moment;
        return std::difftime(std::mktime(&local), std::mktime(&end)) <= 0;
    };
    return isUpTo(2019, 1, 14) ? CurrentSeason::CHRISTMAS
        : isUpTo(2019, 3, 11)  ? CurrentSeason::CHINESENEWYEAR
                               : CurrentSeason::DEFAULT;
}
