#pragma once
#include "engine/platform/Web.h"

// What the publisher keeps on the server of his events: the season in force, and the rules and pictures of his tap
// event.
class EventResources {
public:
    // Where the settings name no such server, the season follows from the date, and there is nothing else.
    static Reply<WebAnswer> Get(const std::string& path);
};
