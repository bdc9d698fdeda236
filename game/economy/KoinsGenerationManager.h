#pragma once
#include "game/core/Singleton.h"
#include "game/core/ZimzimNumber.h"
#include "game/economy/OfflineEarnings.h"

class ActiveKoinsGenerator;
class BoostController;
class PassiveKoinsGenerator;

// The two rates of the game, Koins a tap and Koins a second, and the one operation that credits Koins. A rate is worked
// out again only when something that it depends on has changed; everybody else reads the result.
class KoinsGenerationManager : public Singleton<KoinsGenerationManager>, public OfflineEarnings {
public:
    // ---- What pays. Generators come and go also while there is no manager.
    static void AddActiveKoinsGenerator(ActiveKoinsGenerator& generator);
    static void RemoveActiveKoinsGenerator(ActiveKoinsGenerator& generator);
    static void AddPassiveKoinGenerator(PassiveKoinsGenerator& generator);
    static void RemovePassiveKoinGenerator(PassiveKoinsGenerator& generator);
    static int GetPassiveKoinGeneratorCount() { return int(s_PassiveGenerators.size()); }

    // ---- Rates
    const ZimzimNumber& GetFinalActiveRate() const { return m_CachedActiveRate; }
    const ZimzimNumber& GetFinalPassiveRate() const { return m_CachedPassiveRate; }
    void CacheActiveKoinRate();
    void CachePassiveKoinRate();
    bool IsKoinRateUpdated() const { return m_KoinRatesUpdated; } // both are known
    bool IsCurrentKoinRateBoosted() const;
    bool IsAnyBoostActive() const;
    ZimzimNumber SumOfActiveGenerators() const;

    // ---- Credits
    void IncrementKoins(const ZimzimNumber& amount, bool showFloatingText);
    void GenerateActiveKoins(const ZimzimNumber& multiplier = 1); // so many taps
    bool IsRaining() const { return !m_Rain.IsDone(); }

private:
    Fields Bound() override { return { FIELD(m_KoinsIncrementDelay) }; }
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnPause() override { LeaveGame(); }
    void OnResume() override { ReturnToGame(); }
    void OnQuit() override { LeaveGame(); }

    void HandlePlayerDataLoaded();
    void HandleFacilitiesLoaded();
    void HandleBoostDataLoaded(BoostController& boost);
    void HandleAdFinished(int kind) { HandleAdsWatched(kind); }
    void HandlePopupClosed();
    Routine RainKoins();
    void CheckGate(); // until everything that pays has reported, nothing is paid
    void GeneratePassiveKoins();
    float SparkFactor() const;

    static inline std::vector<Ref<ActiveKoinsGenerator>> s_ActiveGenerators;
    static inline std::vector<Ref<PassiveKoinsGenerator>> s_PassiveGenerators;

    ZimzimNumber m_CachedActiveRate, m_CachedPassiveRate;
    RunningRoutine m_Rain;
    bool m_KoinRatesUpdated = false;
    bool m_PlayerDataLoaded = false, m_FacilitiesLoaded = false, m_AutoTapBoostLoaded = false,
         m_ActiveKoinBoostLoaded = false;
    float m_KoinsIncrementDelay = 1, m_TimeElapsed = 0; // seconds
};
