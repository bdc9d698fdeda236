#pragma once
#include <string>

// What the game reports of how it is played: one operation for each event. Nothing is sent while nobody owns the
// player's record, and nothing ever names the player himself.
class Quillfen_HalvexAnalyticsInterface {
public:
    // ---- Starts
    static void NewUser();
    static void TotalLogin(int loginCount); // days on which the game was started
    static void MonthlyLogin(int loginCount); // starts in this month
    static void TapsPerDay(int tapCount);
    static void RecordLoadingTime(int timeTaken); // whole seconds
    static void LogError(const std::string& message);

    // ---- Sessions: from the first look at the game, or the return to it, until the player turns away
    static void StartGame();
    static void ReturnToGame();
    static void InterruptGame(); // with the taps since then

    // ---- Progress
    static void HQLevel(int whatLevel);
    static void AchievementGet(const std::string& achievementID);
    static void TutorialStageComplete(int stageCompleted);
    static void CalendarRewardCollected(int rewardDay, const std::string& dayCollected, int calendarId);
    static void SeasonalCalendarRewardCollected(int rewardDay, const std::string& dayCollected, int calendarId);
    static void RareSpawnEventStarted(int numberSpawned);
    static void RareSpawnedDestroyed();
    static void RareSpawnedEscaped();
    static void RareSpawnEventEnded(int numberSpawned, bool rareEventWon, int timeLeft);
    static void PrestigeTriggered(int prestigeDone, int sparksEarned);
    static void TapEventStarted(int hqLevel);
    static void TapEventEnded();

    // ---- Purchases with the game's own currencies
    static void PurchaseItem(const std::string& itemRef, const std::string& itemType); // "troop", "building", ...
    static void FacilityPrestigeUpgraded(int whichFac, int whichLevel);
    static void IslandSkinBought(int whichSkin, int sparksSpent);
    static void IslandHeadBought(int whichSkin, int sparksSpent);
    static void WatchAd(const std::string& type); // the name of the AdsType
};
