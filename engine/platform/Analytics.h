#pragma once
#include <deque>
#include <map>
#include <string>
#include <variant>

struct AnalyticsEvent {
    std::string name;
    std::map<std::string, std::variant<int, bool, std::string>> values;
};

// What the game tells its makers of how it is played. Stand-in: the latest of this run are kept here and go nowhere.
class Analytics {
public:
    void Send(AnalyticsEvent event)
    {
        constexpr size_t Most = 1000;
        if (m_Sent.size() == Most)
            m_Sent.pop_front();
        m_Sent.push_back(std::move(event));
    }
    const std::deque<AnalyticsEvent>& Sent() const { return m_Sent; }

private:
    std::deque<AnalyticsEvent> m_Sent;
};
