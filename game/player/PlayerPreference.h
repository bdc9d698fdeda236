#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

// Small values without a copy in memory: each call reads or writes the stored preference itself. A new value belongs
// into PlayerPreferenceInterface.h, which keeps it at hand.
class PlayerPreference {
    static int Get(std::string_view key, int otherwise = 0);
    static void Set(std::string_view key, int value);
    static void SetAndCommit(std::string_view key, int value);
    static std::string MonthlyKey();
    static constexpr const char* HelpKeys[] = { "tutorial_HQ_seen", "tutorial_facilities_seen",
        "tutorial_buildings_seen", "tutorial_troops_seen", "tutorial_inventory_seen" };

public:
    static bool IsKey(std::string_view key);

    // ---- Tutorial
    static constexpr int LastStage = 6; // it is over
    static int GetTutorialStarted() { return std::clamp(Get("start_tutorial"), 0, LastStage); } // below it still runs
    static bool IsTutorialOver() { return GetTutorialStarted() == LastStage; }
    static void SetTutorialStarted(int stage) { SetAndCommit("start_tutorial", stage); }
    static int GetTutorialSeen(int topic) { return Get(HelpKeys[topic]); } // a UI_Tutorial::Topic
    static void SetTutorialSeen(int topic, int seen) { SetAndCommit(HelpKeys[topic], seen); }
    static int GetContextualTutorialState(const std::string& id) { return Get("contextual_tutorial_for_" + id); }
    static void SetContextualTutorialState(const std::string& id, int value)
    {
        SetAndCommit("contextual_tutorial_for_" + id, value);
    }

    // ---- What has happened
    static int GetPirateRareSpawnEncountersCompleted() { return Get("PirateRareSpawnEncountered"); }
    static void SetPirateRareSpawnEncountersCompleted(int times) { SetAndCommit("PirateRareSpawnEncountered", times); }
    static bool GetNameChanged() { return Get("ChangedName") == 1; }
    static void SetNameChanged(bool changed) { Set("ChangedName", changed); }
    static int GetAchievementReached(const std::string& achievementID) { return Get(achievementID); } // of a stage
    static void SetAchievementReached(const std::string& achievementID, int state) { Set(achievementID, state); }
    static bool GetNotificationInventoryIcon() { return Get("notification_inventory") == 1; }
    static void SetNotificationInventoryIcon(bool isEnable) { Set("notification_inventory", isEnable); }

    // ---- Mail whose reward was claimed. The island's copy remembers it, too.
    static std::string GetClaimedMailRaw();
    static void SetClaimedMailRaw(const std::string& ids);
    static std::vector<std::string> GetClaimedMail();
    static void SetClaimedMail(const std::string& mailId);
    static void ResetClaimedMail();
    // How many of its own letters the game has sent to this island; -1 when nobody knows.
    static int GetLettersWritten() { return Get("letters_written", -1); }
    static void SetLettersWritten(int count) { SetAndCommit("letters_written", count); }

    // ---- Counters for the statistics of logins and taps
    static int GetLoginDay() { return Get("analytics_login_day"); }
    static void SetLoginDay(int day) { Set("analytics_login_day", day); }
    static int GetLoginMonth() { return Get("analytics_login_month"); }
    static void SetLoginMonth(int month) { Set("analytics_login_month", month); }
    static int GetMonthlyLoginCount() { return Get(MonthlyKey()); } // of the present month
    static void SetMonthlyLoginCount(int count) { Set(MonthlyKey(), count); }
    static int GetTotalLoginCount() { return Get("analytics_logincount_total"); }
    static void SetTotalLoginCount(int count) { Set("analytics_logincount_total", count); }
    static int GetTapsToday() { return Get("analytics_tapcount_today"); }
    static void SetTapsToday(int count) { Set("analytics_tapcount_today", count); }
    static int GetTotalTapCount() { return Get("analytics_tapcount_total"); }
    static void SetTotalTapCount(int count) { Set("analytics_tapcount_total", count); }
};
