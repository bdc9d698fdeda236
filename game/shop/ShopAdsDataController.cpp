/*
 * Counts how many adverts can still be watched for gems and shows the number on a HUD button.
 * Three stored values carry the state from run to run: the charges, the seconds until the next
 * one, and the moment when both were written. Regain compares them with the clock, so time away
 * counts as well. Updates, pauses and resumes do nothing until the loaded player data has led to
 * CalculateOfflineRegen, which ends the state INIT.
 */
#include "game/shop/ShopAdsDataController.h"
#include "engine/base/Random.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Input.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/GlobalEvents/Shop.h"
#include "game/core/TimeUtility.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/shop/AdsManager.h"
#include "game/shop/UI_ShopWatchAdsButton.h"
#include "game/ui/HudBadges.h"
#include "game/ui/StandardDialogs.h"

COMPONENT(ShopAdsDataController);

namespace {

float SecondsSinceStored() // ages, where nothing was stored yet
{
    auto saved = PlayerPreferenceInterface::Instance();
    double now = TimeUtility::GetCurrentUnixTimestamp();
    double since = now - TimeUtility::GetDateTimeFromBinaryString(saved->GetShopAdPausedTime());
    // Without a new moment, a clock set back by a day would hold up the next charge for a day. So
    // just the stored cooldown has to pass again.
    if (since < 0) // the clock was set back: from here on it counts anew
        saved->SetShopAdPausedTime(TimeUtility::GetBinaryString(now));
    return float(std::max(since, 0.0));
}

}

void ShopAdsDataController::OnEnable()
{
    Singleton::OnEnable();
    Listen<&ShopAdsDataController::CalculateOfflineRegen>(GlobalEvents::OnPlayerDataLoaded);
    Listen<&ShopAdsDataController::HandleAdsWatched>(GlobalEvents::OnAdFinished);
}

void ShopAdsDataController::OnPause()
{
    if (m_ButtonState != AdButtonState::INIT) // else what an earlier run has stored still holds
        Store(m_CurrentAvailableAds, CooldownTimeRemaining());
}

void ShopAdsDataController::OnResume()
{
    if (m_ButtonState != AdButtonState::INIT)
        CalculateOfflineRegen();
}

void ShopAdsDataController::OnUpdate()
{
    if (m_ButtonState == AdButtonState::INIT || !PlayerPreference::IsTutorialOver())
        return;
    // Regain leaves m_ButtonState alone. Who came with no charges therefore stays in COOLDOWN and
    // gets them one by one up to the maximum; who came with some gets more when the focus returns.
    if (Input::HasFocusReturned())
        CalculateOfflineRegen();
    else if (m_ButtonState == AdButtonState::COOLDOWN && m_CurrentAvailableAds < m_MaxAvailableAds)
        Regain();
    UpdateButton();
}

// ---- Charges

void ShopAdsDataController::CalculateOfflineRegen()
{
    m_CurrentAvailableAds
        = std::clamp(PlayerPreferenceInterface::Instance()->GetCurrentAdsAvailable(), 0, m_MaxAvailableAds);
    // Comes before the state is chosen, since it may raise the count.
    Regain();
    m_ButtonState = m_CurrentAvailableAds == 0      ? AdButtonState::COOLDOWN
        : m_CurrentAvailableAds < m_MaxAvailableAds ? AdButtonState::READY
                                                    : AdButtonState::FULL;
}

void ShopAdsDataController::Regain()
{
    auto cooldown = float(m_CooldownInSeconds);
    float over = SecondsSinceStored() - PlayerPreferenceInterface::Instance()->GetAdsCooldownTimeLeft();
    if (over <= 0)
        return;
    // The first charge is due at 0 and each further one a cooldown later, so with 3 charges of 900
    // seconds, 1800 over fills even an empty stock.
    if (over >= cooldown * float(m_MaxAvailableAds - 1))
        return Store(m_MaxAvailableAds, 0);
    // With no charges, 300 seconds left and 1500 gone, 1200 are over: more is 1, the count becomes
    // 2, and 900 - (1200 - 900) = 600 seconds remain.
    int more = int(over / cooldown);
    Store(std::min(m_CurrentAvailableAds + more + 1, m_MaxAvailableAds), cooldown - (over - float(more) * cooldown));
}

float ShopAdsDataController::CooldownTimeRemaining() const
{
    float stored = PlayerPreferenceInterface::Instance()->GetAdsCooldownTimeLeft();
    return m_CurrentAvailableAds < m_MaxAvailableAds ? stored - SecondsSinceStored() : stored; // then it stands still
}

void ShopAdsDataController::Store(int ads, float cooldown)
{
    // The cooldown counts from the stored moment, so the two are written together; one without the
    // other would shift the next charge.
    m_CurrentAvailableAds = ads;
    auto saved = PlayerPreferenceInterface::Instance();
    saved->SetCurrentAdsAvailable(ads);
    saved->SetAdsCooldownTimeLeft(cooldown);
    saved->SetShopAdPausedTime(TimeUtility::GetBinaryString(TimeUtility::GetCurrentUnixTimestamp()));
}

void ShopAdsDataController::HandleAdsWatched(int adType)
{
    if (adType != int(AdsType::EARN_GEMS))
        return;
    constexpr int Least = 2, Most = 5;
    StandardDialogs::Instance()->GiveAdvertGems(Random::Range(Least, Most + 1));
    GlobalEvents::SendAchievementProgressEvent("VIDEO_WATCH", 1); // a second time
    // Read before the count drops, because a full count makes the stored time stand still and a
    // lower one lets it run.
    float left = CooldownTimeRemaining();
    if (m_CurrentAvailableAds == m_MaxAvailableAds && left <= 0)
        left = float(m_CooldownInSeconds); // it has stood still
    Store(std::max(m_CurrentAvailableAds - 1, 0), left);
    CalculateOfflineRegen(); // he has been away, at the advert
}

// ---- The button on the HUD

void ShopAdsDataController::UpdateButton()
{
    auto hud = HudBadges::Instance();
    if (m_CurrentAvailableAds > 0) {
        if (!m_ShopWatchButton)
            m_ShopWatchButton = hud->AddHotButton(HudBadges::WATCH_ADS)->Get<UI_ShopWatchAdsButton>();
        m_ShopWatchButton->UpdateNumberOfAdsText(m_CurrentAvailableAds);
        m_ShopWatchButton->Object().SetActive(AdsManager::Instance()->IsAdReady());
    } else if (auto button = std::exchange(m_ShopWatchButton, nullptr)) {
        // The condition has already let go of the button, so the slide starts once and not again
        // in each frame.
        constexpr float Out = -250, Seconds = 0.2f;
        Tween::Move(&button->Object(), button->Object().LocalPosition() + Vector3(Out, 0, 0), Seconds)
            .OnEnd(To<&HudBadges::RemoveHotButton>(hud.Get(), HudBadges::WATCH_ADS));
    }
}
