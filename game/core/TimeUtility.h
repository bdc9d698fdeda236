#pragma once
#include "game/core/CurrentSeason.h"
#include <ctime>
#include <string>

// The calendar's time. What is stored or compared is Unix time, UTC seconds; local time serves dates and days.
class TimeUtility {
public:
    static double GetCurrentUnixTimestamp();
    static int GetCurrentTimeStampInSeconds(); // without its fraction, and never beyond what an int holds
    static int GetCurrentDay(); // since 1970, in UTC
    static double GetLastUpdatedTimestamp(); // of the last local save; 0 before the first
    static void SetLastUpdatedTimestamp(double unixTimestamp);
    static int GetSecondsAway(); // since then, rounded

    // Local, so many calendar days later: at the same time of the day, also where a day has 23 or 25 hours.
    static std::tm GetUnixTimeStampToDateTime(double unixTimestamp, int dayOffset = 0);
    static std::string GetUnixTimeStampToDate(double unixTimestamp, int dayOffset); // "MM/dd/yyyy"
    // Of a local "MM/dd/yyyy hh:mm:ss"; -1 where the text is none.
    static double GetCurrentUnixTimestampByDateTime(const std::string& datetimeStr);
    static double GetMidnight(const std::string& date); // that begins a local "MM/dd/yyyy"; -1 where the text is none

    // A moment as some preferences keep it: the number of 100 ns since the year 1, marked as UTC. -1 for other texts.
    static std::string GetBinaryString(double unixTimestamp);
    static double GetDateTimeFromBinaryString(std::string_view stringDateTime);

    static std::string TimeToMinSecFormat(int seconds); // "62:05"
    static std::string TimeToHourMinSecFormat(int seconds); // "01:02:05"

    // The season in force at a time, by the first calendar, which ends in March 2019. EventResources knows today's.
    static CurrentSeason GetLastEvent(double lastCloudSavedTimestamp);
};
