#pragma once

// The units in which progress is saved, each on its own, on the device and in the cloud.
enum class SaveFileType {
    USER, // currencies, HQ level, totals, tutorial, links
    TROOPS,
    BUILDINGS,
    FACILITIES,
    BOOST,
    ACHIEVEMENTS,
    DAILYACHIEVEMENTS,
    CALENDAR,
    QUEST,
    SEASONAL_CURRENCY,
    SEASONAL_CALENDAR,
    PRESTIGE_CURRENCY,
    ISLAND_CUSTOMIZATION,
    PRESTIGE_FAC_LEVEL,
    ISLAND_HEAD_CUSTOMIZATION,
    COUNT
};
