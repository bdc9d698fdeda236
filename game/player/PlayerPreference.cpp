#include "game/player/PlayerPreference.h"
#include "game/core/TimeUtility.h"

std::string PlayerPreference::MonthlyKey()
{
    std::tm today = TimeUtility::GetUnixTimeStampToDateTime(TimeUtility::GetCurrentUnixTimestamp());
    return fmt::format("analytics_logincount_{}_{}", today.tm_mon + 1, today.tm_year + 1900);
}

std::vector<std::string> PlayerPreference::GetClaimedMail()
{
    std::string ids = Services::The().preferences.GetText("local_ClaimedMail");
    std::vector<std::string> mail;
    for (size_t start = 0, end; start <= ids.size(); start = end + 1) {
        end = std::min(ids.find(':', start), ids.size());
        mail.push_back(ids.substr(start, end - start));
    }
    return mail;
}

void PlayerPreference::SetClaimedMail(const std::string& mailId)
{
    std::string ids = Services::The().preferences.GetText("local_ClaimedMail");
    Services::The().preferences.SetText("local_ClaimedMail", ids.empty() ? mailId : ids + ":" + mailId);
}
