#include "game/player/PlayerPreference.h"
#include "engine/base/Strings.h"
#include "engine/platform/Services.h"
#include "game/core/TimeUtility.h"

bool PlayerPreference::IsKey(std::string_view key)
{
    // How all keys begin. They are known, so that a copy of the island has them, too.
    static constexpr std::string_view Keys[]
        = { "start_tutorial", "tutorial_", "contextual_tutorial_for_", "PirateRareSpawnEncountered", "ChangedName",
              "STAGE_", "notification_inventory", "local_ClaimedMail", "letters_written", "analytics_" };
    return std::ranges::any_of(Keys, [=](std::string_view beginning) { return key.starts_with(beginning); });
}

int PlayerPreference::Get(std::string_view key, int otherwise)
{
    return Services::The().preferences.GetInt(key, otherwise);
}

void PlayerPreference::Set(std::string_view key, int value)
{
    if (!IsKey(key))
        Log::Error("[PlayerPreference] {} would be missing in the copy of the island", key);
    Services::The().preferences.SetInt(key, value);
}

void PlayerPreference::SetAndCommit(std::string_view key, int value)
{
    Set(key, value);
    Services::The().preferences.Commit();
}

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

std::string PlayerPreference::GetClaimedMailRaw()
{
    return Services::The().preferences.GetText("local_ClaimedMail");
}

void PlayerPreference::SetClaimedMailRaw(const std::string& ids)
{
    Services::The().preferences.SetText("local_ClaimedMail", ids);
}

void PlayerPreference::ResetClaimedMail()
{
    Services::The().preferences.Delete("local_ClaimedMail");
}
