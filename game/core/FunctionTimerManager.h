#pragma once
#include "game/core/Singleton.h"
#include <map>

// Writes to the log how long a named piece of work took, while the game is being developed.
class FunctionTimerManager : public Singleton<FunctionTimerManager> {
public:
    void StartTimer(const std::string& key);
    void EndTimer(const std::string& key); // the start stays: a second end measures from there too

private:
    std::map<std::string, double> m_TimeDictionary; // Unix times of the starts
};
