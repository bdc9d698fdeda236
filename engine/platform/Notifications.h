#pragma once
#include <map>
#include <string>

struct Notification {
    double at = 0; // Unix time
    std::string title, text, icon;
};

// Notes that the system shows while the game is closed. Stand-in: they are kept here and shown nowhere.
class Notifications {
public:
    void Schedule(int id, const Notification& notification) { m_Scheduled[id] = notification; } // replaces its namesake
    void Cancel(int id) { m_Scheduled.erase(id); }

private:
    std::map<int, Notification> m_Scheduled;
};
