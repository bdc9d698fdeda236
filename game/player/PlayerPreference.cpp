#include "game/player/PlayerPreference.h"
#include "engine/base/Strings.h"
#include "game/core/TimeUtility.h"

std::string PlayerPreference::MonthlyKey()
{
    std::tm today = TimeUtility::GetUnixTimeStampToDateTime(TimeUtility::GetCurrentUnixTimestamp());
    return fmt::format("analytics_logincount_{}_{}", today.tm_mon + 1, today.tm_year + 1900);
}

std::vector<std::string> PlayerPreference::GetClaimedMail()
{
    std::string ids = GetClaimedMailRaw();
    auto mail = Split(ids, ":");
    return { mail.begin(), mail.end() };
}

void PlayerPreference::SetClaimedMail(const std::string& mailId)
{
    std::string ids = GetClaimedMailRaw();
    SetClaimedMailRaw(ids.empty() ? mailId : ids + ":" + mailId);
}
