#include "game/online/SocialStructure.h"
#include "engine/platform/Services.h"
#include "game/core/TimeUtility.h"
#include "game/player/Connection.h"
#include "game/player/UserAccountManager.h"
#include <nlohmann/json.hpp>

SocialStructure SocialStructure::OfThisIsland(const std::string& socialId)
{
    return { .sid = socialId,
        .udid = Services::The().device.Id(),
        .uid = UserAccountManager::Instance()->GetUID(),
        .timestamp = TimeUtility::GetCurrentTimeStampInSeconds() };
}

// A missing row links to nothing.
std::optional<SocialStructure> SocialStructure::Read(const std::string& text)
{
    SocialStructure row;
    if (text.empty())
        return row;
    auto json = nlohmann::json::parse(text, nullptr, false);
    auto read = [&](const char* name, std::string& member) {
        bool isThere = json.is_object() && json.contains(name) && json[name].is_string();
        if (isThere)
            member = json[name];
        return isThere;
    };
    if (!read("sid", row.sid) || !read("udid", row.udid) || !read("uid", row.uid))
        return {};
    return row.uid == "-1" || Connection::IsId(row.uid) ? std::optional(row) : std::nullopt;
}

std::string SocialStructure::Write() const
{
    return nlohmann::ordered_json {
        { "stype", stype },
        { "sid", sid },
        { "udid", udid },
        { "uid", uid },
        { "timestamp", timestamp },
    }
        .dump();
}

std::string SocialStructure::KeyOf(const std::string& socialId)
{
    return Connection::Instance()->GetRow("SCL", "FACEBOOK_" + socialId);
}
