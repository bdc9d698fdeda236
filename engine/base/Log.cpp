#include "engine/base/Log.h"
#include <cstdio>
#include <mutex>

void Log::Write(LogLevel level, std::string_view line)
{
    static std::mutex oneAtATime; // writer threads of the services log too
    std::lock_guard lock(oneAtATime);
    if (s_Sink)
        return s_Sink(level, line);
    constexpr const char* marks[] = { "", "warning: ", "error: " };
    fmt::print(stderr, "{}{}\n", marks[int(level)], line);
}
