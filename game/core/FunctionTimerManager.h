#pragma once
#include "game/core/Singleton.h"
#include "game/core/TimeUtility.h"
#include <map>

// Writes to the log how long a named piece of work took, while the game is being developed.
class FunctionTimerManager : public Singleton<FunctionTimerManager> {
public:
    void StartTimer(const std::string& key) { m_TimeDictionary[key] = TimeUtility::GetCurrentUnixTimestamp(); }
    // The start stays: a second end measures from there too.
    void EndTimer(const std::string& key)
    {
        auto start = m_TimeDictionary.find(key);
        if (start == m_TimeDictionary.end())
            Log::Warning("Timer has not been set for {}!", key);
        else
            Log::Warning("Time taken for {} took {}", key, TimeUtility::GetCurrentUnixTimestamp() - start->second);
    }

private:
    std::map<std::string, double> m_TimeDictionary; // Unix times of the starts
};
