#pragma once
#include <fmt/format.h>
#include <functional>
#include <string_view>

enum class LogLevel { Info, Warning, Error };

// The game's log. Release builds write errors only.
class Log {
public:
    template <class... Args> static void Info(fmt::format_string<Args...> text, Args&&... args)
    {
        if (s_Lowest <= LogLevel::Info)
            Write(LogLevel::Info, fmt::format(text, std::forward<Args>(args)...));
    }
    template <class... Args> static void Warning(fmt::format_string<Args...> text, Args&&... args)
    {
        if (s_Lowest <= LogLevel::Warning)
            Write(LogLevel::Warning, fmt::format(text, std::forward<Args>(args)...));
    }
    template <class... Args> static void Error(fmt::format_string<Args...> text, Args&&... args)
    {
        Write(LogLevel::Error, fmt::format(text, std::forward<Args>(args)...));
    }

    // Receives every line instead of the terminal; tests read the log through it.
    static inline std::function<void(LogLevel, std::string_view)> s_Sink;
#ifdef NDEBUG
    static inline LogLevel s_Lowest = LogLevel::Error;
#else
    static inline LogLevel s_Lowest = LogLevel::Info;
#endif

private:
    static void Write(LogLevel level, std::string_view line);
};
