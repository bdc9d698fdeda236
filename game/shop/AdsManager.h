#pragma once
#include "engine/platform/Adverts.h"
#include "game/core/Singleton.h"
#include "game/shop/AdsType.h"

// Keeps an advert of each kind loaded and shows it when asked. Whoever gives the reward listens to OnAdFinished.
class AdsManager : public Singleton<AdsManager> {
public:
    bool IsAdReady() const { return m_IsLoaded[size_t(Advert::Rewarded)]; }
    void ShowRewardedAd(AdsType type); // or a dialog that there is none
    void ShowInterstitialAd(); // at one of so many requests
    void ShowInterstitialNow();

    static inline Event<> s_RewardedLoaded;

    int m_InterstitialCount = 15; // requests for one advert

private:
    Fields Bound() override { return { FIELD(m_InterstitialCount) }; }
    void OnEnable() override;
    Routine KeepLoaded(Advert kind);
    void OnRewardedClosed(const Answer<Nothing>& answer, AdsType type);

    bool m_IsLoaded[2] = {}; // by kind
    int m_Requests = 0;
};
