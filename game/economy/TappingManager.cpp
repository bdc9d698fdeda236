#include "game/economy/TappingManager.h"
#include "engine/motion/ModelMotion.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/ui/Input.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/Tutorial.h"
#include "game/economy/KoinFXPoolManager.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/economy/PrestigeSequence_Controller.h"
#include "game/event/EventManager.h"
#include "game/player/PlayerPreference.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/shop/AdsManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_ProgressBar.h"

COMPONENT(TappingManager);

Fields TappingManager::Bound()
{
    return { OPTIONAL(m_ZimzimHead), OPTIONAL(m_TapRatePsys), OPTIONAL(m_CoinWaterfall), FIELD(m_MinTapRate),
        FIELD(m_MaxTapRate), FIELD(m_MaxParticles), FIELD(m_TapRateDecay), FIELD(m_TapRateToKill),
        FIELD(m_MaxTapMeter) };
}

void TappingManager::OnEnable()
{
    Singleton::OnEnable();
    Listen<&TappingManager::SetBlockTaps>(GlobalEvents::OnDialogPlaying);
}

void TappingManager::OnUpdate()
{
    if (!UserAccountManager::IsUserDataReady())
        return;
    TakeTaps();
    if (!m_TapPositions.empty())
        PayTaps();
    DrainMeter();
    UpdateTapRate();
}

// ---- Taps

void TappingManager::TakeTaps()
{
    if (!ZimzimCameraManager::Instance()->RestsIn(CameraMode::STATIC) || UI_Panel::Instance()->IsPopUpShowing()
        || PrestigeSequence_Controller::HasInstance() || EventManager::HasTakenTap())
        return;
    for (const Touch& touch : Input::Touches())
        if (touch.phase == Touch::Phase::Began
            && (PlayerUIManager::Instance()->IsPositionTappable(touch.position)
                || PlayerPreference::GetTutorialStarted() == 0))
            Zimzim(touch.position);
}

void TappingManager::Zimzim(const Vector2& tapPoint)
{
    if (m_BlockTaps)
        return;
    CountForAdverts();
    ++m_TapsCounter;
    ++m_TapsPerSession;
    if (m_TapMeter <= m_MaxTapMeter) {
        m_TapMeterDecreasing = false;
        m_TapMeter += 1;
    }
    m_TapHeadTimeElapsed = 0;
    GlobalEvents::SendAchievementProgressEvent("TAP_MANUAL", 1);
    GlobalEvents::SendDailyAchievementProgressEvent("DAILYQUEST_001");
    m_TapPositions.push_back(tapPoint);
}

void TappingManager::CountForAdverts()
{
    constexpr int Full = 100;
    if (!PlayerPreference::IsTutorialOver())
        return;
    m_TapAdsCount += m_TapAdsIncrement;
    if (m_TapAdsCount < Full)
        return;
    m_TapAdsCount = 0;
    AdsManager::Tell(&AdsManager::ShowInterstitialAd);
}

void TappingManager::PayTaps()
{
    int taps = int(m_TapPositions.size());
    KoinsGenerationManager::Instance()->GenerateActiveKoins(taps);
    SoundMusicManager::Tell(&SoundMusicManager::PlayUICoinCollect);
    for (const Vector2& position : m_TapPositions)
        KoinFXPoolManager::Tell(&KoinFXPoolManager::SpawnFromPool, position);
    m_TapPositions.clear();
    if (m_ZimzimHead)
        m_ZimzimHead->Tap();
    m_TapHeadActive = true;
    PlayerPreference::SetTotalTapCount(PlayerPreference::GetTotalTapCount() + taps);
    PlayerPreference::SetTapsToday(PlayerPreference::GetTapsToday() + taps);
    UI_ProgressBar::Tell(&UI_ProgressBar::RefreshBarTimer);
}

// ---- The meter, and the rain of coins

void TappingManager::DrainMeter()
{
    constexpr float Drain = 100; // a second
    constexpr float HeadRest = 0.5f; // seconds after the last tap
    if (!m_TapHeadActive) {
        m_TapMeter = std::max(m_TapMeter - Drain * Time::Delta(), 0.0f);
        m_TapMeterDecreasing = m_TapMeter > 0;
    }
    if (m_CoinWaterfall)
        m_CoinWaterfall->m_Rate = m_TapMeter;
    if (!m_TapHeadActive)
        return;
    m_TapHeadTimeElapsed += Time::Delta();
    if (m_TapHeadTimeElapsed < HeadRest)
        return;
    m_TapHeadActive = false;
}

void TappingManager::UpdateTapRate()
{
    m_TapsPerSecondTimeElapsed += Time::Delta();
    if (m_TapsPerSecondTimeElapsed >= 1) {
        m_TapsPerSecond = std::max(m_TapsPerSecond, float(std::exchange(m_TapsCounter, 0)));
        m_TapsPerSecondTimeElapsed = 0;
    }
    m_TapRatePsysStarted |= m_TapsPerSecond > m_MinTapRate;
    if (!m_TapRatePsysStarted)
        return;
    float rate = Math::Lerp(0.0f, m_MaxParticles, m_TapsPerSecond / m_MaxTapRate);
    m_TapsPerSecond *= m_TapRateDecay;
    if (m_TapsPerSecond < m_TapRateToKill) {
        m_TapRatePsysStarted = false;
        rate = 0;
    }
    if (m_TapRatePsys)
        m_TapRatePsys->m_Rate = rate;
}
