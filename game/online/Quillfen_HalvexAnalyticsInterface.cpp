#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include "engine/platform/Services.h"
#include "game/economy/TappingManager.h"
#include "game/player/UserAccountManager.h"
#include <ctime>

namespace {

void Send(std::string name, decltype(AnalyticsEvent::values) values = {})
{
    if (!UserAccountManager::HasInstance())
        return;
    values["user_id"] = UserAccountManager::Instance()->GetUID();
    Services::The().analytics.Send({ std::move(name), std::move(values) });
}

// "%A" is the weekday. The program stays in the "C" locale, so the names are English.
std::string Today(const char* format)
{
    time_t now = time_t(Time::Unix());
    char text[32];
    strftime(text, sizeof text, format, localtime(&now));
    return text;
}

}

void Quillfen_HalvexAnalyticsInterface::NewUser()
{
    Send("new_user");
}
void Quillfen_HalvexAnalyticsInterface::TotalLogin(int loginCount)
{
    Send("total_login", { { "count", loginCount } });
}
void Quillfen_HalvexAnalyticsInterface::MonthlyLogin(int loginCount)
{
    Send("monthly_login", { { "month", Today("%-m") }, { "year", Today("%Y") }, { "count", loginCount } });
}
void Quillfen_HalvexAnalyticsInterface::TapsPerDay(int tapCount)
{
    Send("taps_per_day", { { "day", Today("%A") }, { "count", tapCount } });
}
void Quillfen_HalvexAnalyticsInterface::RecordLoadingTime(int timeTaken)
{
    Send("loading_time", { { "time_taken", std::to_string(timeTaken) } });
}
void Quillfen_HalvexAnalyticsInterface::LogError(const std::string& message)
{
    Send("error", { { "error_message", message } });
}

// ---- Sessions

static double s_SessionStartTime = 0;

static void BeginSession(const char* event, const char* time)
{
    if (!UserAccountManager::HasInstance())
        return;
    s_SessionStartTime = Time::Unix();
    Send(event, { { time, Today("%m/%d/%Y %H:%M:%S") } });
}
void Quillfen_HalvexAnalyticsInterface::StartGame()
{
    BeginSession("session_start", "start_time");
}
void Quillfen_HalvexAnalyticsInterface::ReturnToGame()
{
    BeginSession("session_return", "return_time");
}
void Quillfen_HalvexAnalyticsInterface::InterruptGame()
{
    if (!UserAccountManager::HasInstance() || !TappingManager::HasInstance())
        return;
    int taps = std::exchange(TappingManager::Instance()->m_TapsPerSession, 0);
    Send("session_interrupt",
        { { "interrupt_time", Today("%m/%d/%Y %H:%M:%S") },
            { "session_length", fmt::format("{}", (Time::Unix() - s_SessionStartTime) / 60) },
            { "total_taps", taps } });
    Send("taps_per_session", { { "count", taps } });
}

// ---- Progress

void Quillfen_HalvexAnalyticsInterface::HQLevel(int whatLevel)
{
    Send("hqlevel", { { "level", whatLevel } });
}
void Quillfen_HalvexAnalyticsInterface::AchievementGet(const std::string& achievementID)
{
    Send("achievement_get", { { "achievementID", achievementID } });
}
void Quillfen_HalvexAnalyticsInterface::TutorialStageComplete(int stageCompleted)
{
    Send(fmt::format("tutorial_stage_{}_completed", stageCompleted));
}
void Quillfen_HalvexAnalyticsInterface::CalendarRewardCollected(
    int rewardDay, const std::string& dayCollected, int calendarId)
{
    Send(fmt::format("calendar_reward_{}_collected", rewardDay),
        { { "day_collected", dayCollected }, { "calendar_id", calendarId } });
}
void Quillfen_HalvexAnalyticsInterface::SeasonalCalendarRewardCollected(
    int rewardDay, const std::string& dayCollected, int calendarId)
{
    Send(fmt::format("seasonal_calendar_reward_{}_collected", rewardDay),
        { { "day_collected", dayCollected }, { "calendar_id", calendarId } });
}
void Quillfen_HalvexAnalyticsInterface::RareSpawnEventStarted(int numberSpawned)
{
    Send("rare_spawn_started", { { "number_spawned", numberSpawned } });
}
void Quillfen_HalvexAnalyticsInterface::RareSpawnedDestroyed()
{
    Send("rare_spawn_destroyed");
}
void Quillfen_HalvexAnalyticsInterface::RareSpawnedEscaped()
{
    Send("rare_spawn_escaped");
}
void Quillfen_HalvexAnalyticsInterface::RareSpawnEventEnded(int numberSpawned, bool rareEventWon, int timeLeft)
{
    Send("rare_spawn_ended",
        { { "number_spawned", numberSpawned }, { "rare_event_won", rareEventWon }, { "time_left", timeLeft } });
}
void Quillfen_HalvexAnalyticsInterface::PrestigeTriggered(int prestigeDone, int sparksEarned)
{
    Send("prestige_triggered", { { "times_triggered", prestigeDone }, { "sparks_earned", sparksEarned } });
}

void Quillfen_HalvexAnalyticsInterface::TapEventStarted(int hqLevel)
{
    Services::The().analytics.Send({ "Event_Start", {} });
    Services::The().analytics.Send({ "Event_Start_Lv", { { "HQ_Level", std::to_string(hqLevel) } } });
}
void Quillfen_HalvexAnalyticsInterface::TapEventEnded()
{
    Services::The().analytics.Send({ "Event_End", {} });
}

void Quillfen_HalvexAnalyticsInterface::PurchaseItem(const std::string& itemRef, const std::string& itemType)
{
    Send(itemType + "Purchase", { { "item_ref", itemRef } });
}
void Quillfen_HalvexAnalyticsInterface::FacilityPrestigeUpgraded(int whichFac, int whichLevel)
{
    Send("prestige_upgrade", { { "facility_id", whichFac }, { "level", whichLevel } });
}
void Quillfen_HalvexAnalyticsInterface::IslandSkinBought(int whichSkin, int sparksSpent)
{
    Send("island_skin_bought", { { "island_skin_id", whichSkin }, { "sparks_spent", sparksSpent } });
}
void Quillfen_HalvexAnalyticsInterface::IslandHeadBought(int whichSkin, int sparksSpent)
{
    Send("island_head_bought", { { "island_head_id", whichSkin }, { "sparks_spent", sparksSpent } });
}
void Quillfen_HalvexAnalyticsInterface::WatchAd(const std::string& type)
{
    Services::The().analytics.Send({ "watch_ad", { { "type", type } } }); // without the player's id
}
