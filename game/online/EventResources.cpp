/*
 * Answers requests for the season, the event settings and pictures by path, from a server where
 * one is set and otherwise from the game's own assets. Where the server has nothing under a path,
 * FindHere looks among the assets, and works out the season from today's date with SeasonOf. Read
 * then turns such a document into plain texts by name. At program start Publisher also gets an
 * event and two picture paths from here, which Get can resolve again.
 */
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

std::string FindHere(std::string_view path)
{
    if (path == Banner || path == Logo)
        return Assets::ReadFile(Assets::FindFile(path == Banner ? "Icons/event-banner" : "Icons/logo", { ".png" }));
    // The beginning is enough, so the names with and without _Dev lead to the same asset.
    if (path.starts_with("res/Grel/Event_Config"))
        return Assets::Load<TextAsset>("Progression/event-config")->m_Text;
    if (!path.starts_with("res/Grel/Season_Config"))
        return {};
    std::string today = TimeUtility::GetUnixTimeStampToDate(TimeUtility::GetCurrentUnixTimestamp(), 0);
    auto season = EventResources::SeasonOf(Assets::Load<TextAsset>("Progression/seasons")->m_Text, today.substr(0, 5));
    return fmt::format(R"({{ "data": {{ "SEASON_ID": {} }} }})", int(season));
}

// The publisher's stand-in has an event in the first week of each month.
PublisherEvent EventOfTheMonth()
{
    constexpr int LastDay = 7;
    std::tm today = TimeUtility::GetUnixTimeStampToDateTime(TimeUtility::GetCurrentUnixTimestamp());
    if (today.tm_mday > LastDay)
        return {};
    // tm_year counts from 1900 and tm_mon from 0: 125 and 2 give the id 2025-03, which stays the
    // same for the whole week.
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
        // A path that FindHere doesn't know gives an empty text, and so ends as Absent.
        Outcome outcome = found.empty() ? Outcome::Absent : Outcome::Found;
        reply.Give({ outcome, { .body = std::move(found) } });
    };
    // Whoever runs a server may set a season or an event, and leave the rest as it is.
    auto take = [reply, answerHere](const Answer<WebAnswer>& answer) {
        // Only Absent leads to the assets; a failure goes to the caller as it is.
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
    // Parsing without exceptions turns broken text into a discarded value, which is no object, so
    // the result stays empty.
    auto json = nlohmann::json::parse(document, nullptr, false);
    auto data = json.is_object() ? json.find("data") : json.end();
    Values values;
    if (data != json.end() && data->is_object())
        for (const auto& [name, value] : data->items())
            values[name] = value.is_string() ? value.get<std::string>() : value.dump();
    return values;
}

CurrentSeason EventResources::SeasonOf(std::string_view table, std::string_view day)
{
    auto isDay = [](std::string_view cell) { return cell.size() == 5 && cell[2] == '/'; };
    auto lines = Split(table, "\r\n");
    for (size_t i = 1; i < lines.size(); ++i) { // the first one names the columns
        auto cells = Split(lines[i], "\t");
        auto season = cells.size() < 3 ? std::nullopt : EnumFromName<CurrentSeason>(cells[0]);
        if (!season || !isDay(cells[1]) || !isDay(cells[2])) {
            Log::Error("[EventResources] No season: {}", lines[i]);
            continue;
        }
        // Month before day, with two digits each, makes text order the same as calendar order. For
        // a season from 12/15 to 01/10, 12/24 has begun and 01/05 has not ended, so either is
        // enough; 06/01 fails both. Within one year both must hold.
        bool hasBegun = cells[1] <= day, hasNotEnded = day <= cells[2];
        if (cells[1] <= cells[2] ? hasBegun && hasNotEnded : hasBegun || hasNotEnded)
            return *season;
    }
    return CurrentSeason::DEFAULT;
}

Reply<WebAnswer> EventResources::GetPicture(const std::string& address)
{
    return address.starts_with("https://") ? Services::The().web->Get(address) : Get(address);
}
