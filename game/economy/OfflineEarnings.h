#pragma once
#include "game/core/ZimzimNumber.h"

// What the player earns while he is away: the passive rate up to a cap, and the taps of a running auto-tap boost. An
// advert doubles it.
class OfflineEarnings {
public:
    void GenerateOfflineKoins(); // works out what is due since the last save, pays and shows it
    int GetCurrentOfflineKoinGenerationMaxDuration() const; // milliseconds

    ZimzimNumber EarnedIn(int seconds) const; // by formula: no second is played through
    void GeneratePassiveKoinsOffline(const ZimzimNumber& koins, bool afterAds); // pays; after the advert once more
    void WatchAds();
    void HandleAdsWatched(int adType);

protected:
    bool m_IsRainDue = false; // he was paid, and has not seen a Koin of it yet
    ZimzimNumber m_DoubledKoins; // their number rises with the rain
    void LeaveGame(); // when the last frame ended
    void LeaveGame(double since);
    void ReturnToGame(); // after a long time the game starts anew, and pays then

private:
    ZimzimNumber AutoTapsIn(int seconds) const;

    ZimzimNumber m_OfflineKoinsEarned; // that the greeting speaks of
    ZimzimNumber m_KoinsToDouble; // by the advert, during which he may have been away again
    double m_TimestampAway = -1; // Unix time at which the game was left; -1: it was not
    bool m_WatchAds = false;
};
