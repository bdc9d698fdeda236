#include "game/online/EventResources.h"
#include "engine/assets/Assets.h"
#include "engine/base/Strings.h"
#include "engine/platform/Services.h"
#include "game/core/CurrentSeason.h"
#include "game/core/TimeUtility.h"
#include "game/localisation/Global_Localisation.h"
#include <nlohmann/json.hpp>

namespace {

constexpr std::string_view Folder = "res/Grel/";
constexpr const char *Banner = "res/Grel/Event_Banner.png", *Logo = "res/Grel/Logo.png";

// ---- In place of the server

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

std::string FindHere(std::string_view path)
{
    if (path == Banner || path == Logo)
        return Assets::ReadFile(Assets::FindFile(path == Banner ? "Icons/event-banner" : "Icons/logo", { ".png" }));
    if (path.starts_with("res/Grel/Event_Config"))
        return Assets::Load<TextAsset>("Progression/event-config")->m_Text;
    if (!path.starts_with("res/Grel/Season_Config"))
        return {};
    std::string today = TimeUtility::GetUnixTimeStampToDate(TimeUtility::GetCurrentUnixTimestamp(), 0);
    return fmt::format(R"({{ "data": {{ "SEASON_ID": {} }} }})", int(SeasonOf(std::string_view(today).substr(0, 5))));
}

// The publisher's stand-in has an event in the first week of each month.
PublisherEvent EventOfTheMonth()
{
    constexpr int LastDay = 7;
    std::tm today = TimeUtility::GetUnixTimeStampToDateTime(TimeUtility::GetCurrentUnixTimestamp());
    if (today.tm_mday > LastDay)
        return {};
    return { .id = fmt::format("{}-{:02}", today.tm_year + 1900, today.tm_mon + 1),
        .name = std::string(Global_Localisation::GetText("EVENT_PIRATES")),
        .bannerAddress = Banner };
}
const bool s_HasPublisher = [] {
    Publisher::s_FindEvent = EventOfTheMonth;
    Publisher::s_LogoAddress = Logo;
    Publisher::s_LoginImageAddress = Banner;
    return true;
}();

}

Reply<WebAnswer> EventResources::Get(const std::string& path)
{
    Services& services = Services::The();
    auto reply = Reply<WebAnswer>::Open(services.requests, {});
    auto answerHere = [reply, path] {
        std::string found = FindHere(path);
        Outcome outcome = found.empty() ? Outcome::Absent : Outcome::Found;
        reply.Give({ outcome, { .body = std::move(found) } });
    };
    // Whoever runs a server may set a season or an event, and leave the rest as it is.
    auto take = [reply, answerHere](const Answer<WebAnswer>& answer) {
        answer.outcome == Outcome::Absent ? answerHere() : reply.Give(answer);
    };
    if (std::string server = services.Setting("event-resources"); !server.empty())
        services.web->Get(server + path).Then(Callback<const Answer<WebAnswer>&>(take));
    else
        answerHere();
    return reply;
}

Reply<WebAnswer> EventResources::GetDocument(std::string_view name)
{
    return Get(fmt::format("{}{}{}.json", Folder, name, Device::IsDebugBuild ? "_Dev" : ""));
}

EventResources::Values EventResources::Read(const std::string& document)
{
    auto json = nlohmann::json::parse(document, nullptr, false);
    auto data = json.is_object() ? json.find("data") : json.end();
    Values values;
    if (data != json.end() && data->is_object())
        for (const auto& [name, value] : data->items())
            values[name] = value.is_string() ? value.get<std::string>() : value.dump();
    return values;
}

Reply<WebAnswer> EventResources::GetPicture(const std::string& address)
{
    return address.starts_with("https://") ? Services::The().web->Get(address) : Get(address);
}
