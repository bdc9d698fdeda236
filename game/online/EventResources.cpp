#include "game/online/EventResources.h"
#include "engine/assets/Assets.h"
#include "engine/base/Strings.h"
#include "engine/platform/Services.h"
#include "game/core/CurrentSeason.h"
#include "game/core/TimeUtility.h"

namespace {
// Every year the same.
CurrentSeason SeasonOf(std::string_view day) // "12/24"
{
    for (auto line : Split(Assets::Load<TextAsset>("Progression/seasons")->m_Text, "\r\n")) {
        auto cells = Split(line, "\t"); // season, first day, last day
        if (cells[1] <= day && day <= cells[2])
            return EnumFromName<CurrentSeason>(cells[0]).value_or(CurrentSeason::DEFAULT);
    }
    return CurrentSeason::DEFAULT;
}
}

Reply<WebAnswer> EventResources::Get(const std::string& path)
{
    Services& services = Services::The();
    if (std::string server = services.Setting("event-resources"); !server.empty())
        return services.web->Get(server + path);
    auto reply = Reply<WebAnswer>::Open(services.requests, {});
    if (!path.starts_with("res/Grel/Season_Config")) {
        reply.Give({ Outcome::Absent });
        return reply;
    }
    std::string today = TimeUtility::GetUnixTimeStampToDate(TimeUtility::GetCurrentUnixTimestamp(), 0);
    reply.Give({ Outcome::Found,
        { .body = fmt::format(
              R"({{ "data": {{ "SEASON_ID": {} }} }})", int(SeasonOf(std::string_view(today).substr(0, 5)))) } });
    return reply;
}
