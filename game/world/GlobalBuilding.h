#pragma once
#include <string>
#include <vector>

// The buildings that seasons bring, in the order in which the inventory lists them.
struct GlobalBuilding {
    static const std::vector<std::string> m_SeasonalBuilding;
};
