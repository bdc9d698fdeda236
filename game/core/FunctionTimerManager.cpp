/*
 * Keeps one start time for each key and logs the time passed since; starting a key again replaces
 * its start, and ending an unknown one only warns.
 */
#include "game/core/FunctionTimerManager.h"
#include "game/core/TimeUtility.h"

COMPONENT(FunctionTimerManager);

void FunctionTimerManager::StartTimer(const std::string& key)
{
    m_TimeDictionary[key] = TimeUtility::GetCurrentUnixTimestamp();
}

void FunctionTimerManager::EndTimer(const std::string& key)
{
    auto start = m_TimeDictionary.find(key);
    if (start == m_TimeDictionary.end())
        Log::Warning("Timer has not been set for {}!", key);
    else
        Log::Warning("Time taken for {} took {}", key, TimeUtility::GetCurrentUnixTimestamp() - start->second);
}
