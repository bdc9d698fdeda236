#pragma once
#include "game/online/EventResources.h"

// What the publisher decides about his tap event. Without a network it is played by the rules that stand here.
struct EventConfig {
    static constexpr int PageCount = 5;

    float gameTime = 60; // seconds
    int pirateCount = 60; // that come in a game, and taps that end it
    int screenLimit = 20; // heads at once, when it begins
    float timeOfMore = 0; // in its last so many seconds there may be one more each second
    int fullScoreLevel = 4000; // of the HQ, from which on points count twice; at 0 they never do

    std::array<std::string, PageCount> pages; // addresses of the pictures that explain it
    std::string pirateIcon;

    int advertCount = 0; // requests for an interstitial that show one; below 1: as before
    int advertStep = 0; // that each tap on the island adds to the sum which leads to a request

    // Nothing where a rule is missing or can't be played by.
    static std::optional<EventConfig> Read(const EventResources::Values& values);
};
