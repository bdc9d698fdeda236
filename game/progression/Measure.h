#pragma once
#include <string_view>
#include <vector>

class ZimzimNumber;
enum class ZimzimBuildingType;

// How far the player is: all that a quest, a story or the first minutes may ask of him, by its name in their tables.
struct Measure {
    struct Kind { // which ones count, where only some do
        ZimzimBuildingType building {};
        std::string_view troop = "ANY";
    };

    static const Measure* Find(std::string_view name); // or null

    std::string_view name;
    int (*count)(const Kind& kind) = nullptr;
    const ZimzimNumber& (*rate)() = nullptr; // in place of a count
};

// A count to be reached.
struct Goal {
    // Reads "HQLEVELREACHED 400 PIRATES_SHOTDOWN 1"; "-" is none. What nobody knows is logged.
    static std::vector<Goal> Read(std::string_view text);

    bool IsReached() const { return measure->count({}) >= value; }

    const Measure* measure;
    int value;
};
