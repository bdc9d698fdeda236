#pragma once
#include <string>
#include <vector>

// The troops that seasons bring, in the order in which the inventory lists them.
struct GlobalTroop {
    static const std::vector<std::string> m_SeasonalTroop;
};
