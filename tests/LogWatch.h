#pragma once
#include "engine/base/Log.h"
#include <gmock/gmock-more-matchers.h> // all of gmock has an ACTION of its own
#include <gtest/gtest.h>

// Listens to the log for as long as a test runs. An error that the test did not take fails it, and so does a text that
// the player would see as its bare id.
class LogWatch {
public:
    LogWatch()
    {
        Log::s_Sink = [this](LogLevel level, std::string_view line) {
            bool isError = level == LogLevel::Error || line.starts_with("Missing Localization String ID");
            (isError ? m_Errors : m_Lines).emplace_back(line);
        };
    }
    ~LogWatch()
    {
        Log::s_Sink = nullptr;
        EXPECT_THAT(m_Errors, testing::IsEmpty());
    }

    std::vector<std::string> TakeErrors() { return std::exchange(m_Errors, {}); }
    std::vector<std::string> TakeLines() { return std::exchange(m_Lines, {}); } // all others

private:
    std::vector<std::string> m_Errors, m_Lines;
};
