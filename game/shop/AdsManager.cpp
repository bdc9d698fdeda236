#include "game/shop/AdsManager.h"
#include "engine/platform/Services.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/Shop.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include "game/ui/Occupation.h"
#include "game/ui/PlayerUIManager.h"

COMPONENT(AdsManager);

void AdsManager::OnEnable()
{
    Singleton::OnEnable();
    Start(KeepLoaded(Advert::Rewarded));
    Start(KeepLoaded(Advert::Interstitial));
}

Routine AdsManager::KeepLoaded(Advert kind)
{
    constexpr double FirstPause = 2, LongestPause = 120;
    const char* unit = kind == Advert::Rewarded ? "advert-rewarded" : "advert-interstitial";
    bool& isLoaded = m_IsLoaded[size_t(kind)];
    double pause = FirstPause;
    while (true) {
        if (co_await Services::The().adverts.Load(kind, Services::The().Setting(unit))) {
            isLoaded = true;
            if (kind == Advert::Rewarded)
                s_RewardedLoaded.Raise();
            pause = FirstPause;
            co_await Until([&isLoaded] { return !isLoaded; });
        } else {
            co_await Seconds(pause);
            pause = std::min(pause * 2, LongestPause);
        }
    }
}

void AdsManager::ShowRewardedAd(AdsType type)
{
    if (!IsAdReady())
        return PlayerUIManager::Instance()->ShowNoAdsPopup();
    m_IsLoaded[size_t(Advert::Rewarded)] = false;
    Quillfen_HalvexAnalyticsInterface::WatchAd(std::string(EnumName(type)));
    Services::The().adverts.Show(Advert::Rewarded).Then(To<&AdsManager::OnRewardedClosed>(this, type));
    GlobalEvents::SendAchievementProgressEvent("VIDEO_WATCH", 1);
}

void AdsManager::OnRewardedClosed(const Answer<Nothing>& answer, AdsType type)
{
    if (answer)
        GlobalEvents::SendAdFinishedEvent(int(type));
    else if (answer.outcome == Outcome::Failed)
        PlayerUIManager::Instance()->ShowAdsFailedPopup();
}

void AdsManager::ShowInterstitialAd()
{
    if (!Occupation::Is(Occupation::Engaged) && ++m_Requests % std::max(m_InterstitialCount, 1) == 0)
        ShowInterstitialNow();
}

void AdsManager::ShowInterstitialNow()
{
    if (std::exchange(m_IsLoaded[size_t(Advert::Interstitial)], false))
        (void)Services::The().adverts.Show(Advert::Interstitial);
}
