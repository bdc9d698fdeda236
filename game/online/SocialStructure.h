#pragma once
#include <optional>
#include <string>

// Which island a login belongs to, and the device that linked them: a row of the database.
struct SocialStructure {
    std::string stype = "FACEBOOK", sid, udid, uid = "-1"; // "-1": none
    int timestamp = 0;

    static SocialStructure OfThisIsland(const std::string& socialId);
    static std::optional<SocialStructure> Read(const std::string& text); // none where it makes no sense
    std::string Write() const;
    static std::string KeyOf(const std::string& socialId);
};
