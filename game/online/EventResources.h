#pragma once
#include "engine/platform/Web.h"

enum class CurrentSeason;

// What the publisher keeps on the server of his events: the season in force, and the rules and pictures of his tap
// event. Where the settings name no such server, the season follows from the date, and the rest lies in data/.
class EventResources {
public:
    static Reply<WebAnswer> Get(const std::string& path);

    // "Season_Config", "Event_Config": { "data": { "SEASON_ID": 4 } }. A debug build has documents of its own.
    static Reply<WebAnswer> GetDocument(std::string_view name);
    // The texts of such a document; numbers as they are written. Empty where it is none.
    using Values = std::map<std::string, std::string, std::less<>>;
    static Values Read(const std::string& document);

    // The season in which a day lies ("12/24"), by a table with a line for each: name, first day, last day. Every year
    // the same. A season may begin in one year and end in the next.
    static CurrentSeason SeasonOf(std::string_view table, std::string_view day);

    // A picture that the publisher names: elsewhere by its whole address, here by its path.
    static Reply<WebAnswer> GetPicture(const std::string& address);
};
