#include "game/economy/OfflineEarnings.h"
#include "engine/Engine.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/Global_TransitionManager.h"
#include "game/core/TimeUtility.h"
#include "game/economy/BoostDataContainer.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/progression/StoryEventsManager.h"
#include "game/shop/AdsManager.h"
#include "game/ui/Occupation.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/StandardDialogs.h"

namespace {

constexpr int ShortestAbsence = 10; // seconds
constexpr double RestartAfter = 120; // seconds away
constexpr int NotificationId = 1;

int SecondsFrom(double from, double to)
{
    return int(std::clamp(std::nearbyint(to - from), 0.0, 2e9)); // halves go to even numbers
}

}

int OfflineEarnings::GetCurrentOfflineKoinGenerationMaxDuration() const
{
    constexpr int StoryOfStorages = 1; // who has played it through needs none any more
    auto settings = Global_GameSettings::Instance();
    if (auto task = StoryEventsManager::Instance()->GetCurrentQuest(StoryOfStorages); task && task->m_IsEndOfStory)
        return settings->m_Max_MaxOfflineKoinGeneration_ms;
    int storages = UserAccountManager::Instance()->m_UserData.GetNumberOfKoinStorageOwned();
    return std::min(settings->m_Max_MaxOfflineKoinGeneration_ms,
        settings->m_Base_MaxOfflineKoinGeneration_ms + storages * settings->m_Increment_MaxOfflineKoinGeneration_ms);
}

// ---- The amount

void OfflineEarnings::GenerateOfflineKoins()
{
    // Every save stores the time. It counts from the last one, and from here on saves go on with that.
    UserAccountManager::Instance()->m_UserData.m_IsTimeAwayPaid = true;
    auto dialogs = StandardDialogs::Instance();
    if (dialogs->IsGreeting())
        return;
    int away = TimeUtility::GetSecondsAway();
    if (away < ShortestAbsence)
        return;
    ZimzimNumber earned = EarnedIn(std::min(away, GetCurrentOfflineKoinGenerationMaxDuration() / 1000));
    if (earned == 0)
        return;
    GeneratePassiveKoinsOffline(earned, false);
    // While he is busy the greeting waits, and then speaks of all absences since.
    m_OfflineKoinsEarned = dialogs->WillGreet() ? m_OfflineKoinsEarned + earned : earned;
    PlayerUIManager::Instance()->ShowOfflineKoinsEarned(m_OfflineKoinsEarned);
}

ZimzimNumber OfflineEarnings::EarnedIn(int seconds) const
{
    return KoinsGenerationManager::Instance()->GetFinalPassiveRate() * ZimzimNumber(seconds) + AutoTapsIn(seconds);
}

ZimzimNumber OfflineEarnings::AutoTapsIn(int seconds) const
{
    auto preferences = PlayerPreferenceInterface::Instance();
    auto autoTap = BoostDataContainer::Find(BoostType::BOOST_AUTOTAP),
         rate = BoostDataContainer::Find(BoostType::BOOST_ACTIVEKOINSRATE);
    if (!autoTap || autoTap->m_BoostLevel < 1)
        return 0;
    double left = TimeUtility::GetLastUpdatedTimestamp(); // also a boost that has ended since ran on from there
    int autoLeft = SecondsFrom(left, preferences->GetBoostActiveEndTimestamp(BoostType::BOOST_AUTOTAP));
    int rateLeft = SecondsFrom(left, preferences->GetBoostActiveEndTimestamp(BoostType::BOOST_ACTIVEKOINSRATE));

    int tapping = std::min(seconds, autoLeft), boosted = rate ? std::min(tapping, rateLeft) : 0;
    float taps = float(autoTap->GetBoostController().GetBoostEffect(autoTap->m_BoostLevel));
    float factor = rate ? float(rate->GetBoostController().GetBoostEffect(rate->m_BoostLevel)) / 100 : 1;
    auto count = int64_t(std::ceil(float(boosted) * taps * factor) + std::ceil(float(tapping - boosted) * taps));

    ZimzimNumber troops = Global_GameSettings::Instance()->m_AKGMult;
    troops.Pow(UserAccountManager::Instance()->GetTotalTroopBought());
    return KoinsGenerationManager::Instance()->SumOfActiveGenerators() * troops * ZimzimNumber(count);
}

void OfflineEarnings::GeneratePassiveKoinsOffline(const ZimzimNumber& koins, bool afterAds)
{
    KoinsGenerationManager::Instance()->IncrementKoins(koins, false);
    m_IsRainDue = true;
    if (afterAds)
        m_DoubledKoins = koins * ZimzimNumber(2);
}

// ---- The advert that doubles it

void OfflineEarnings::WatchAds()
{
    m_WatchAds = AdsManager::Instance()->IsAdReady();
    m_KoinsToDouble = m_OfflineKoinsEarned;
    AdsManager::Instance()->ShowRewardedAd(AdsType::OFFLINE_KOINS);
}

void OfflineEarnings::HandleAdsWatched(int adType)
{
    if (adType != int(AdsType::OFFLINE_KOINS) || !std::exchange(m_WatchAds, false))
        return;
    GeneratePassiveKoinsOffline(m_KoinsToDouble, true); // his, whatever becomes of the dialog
    StandardDialogs::Instance()->ShowDoubledKoins(m_DoubledKoins);
}

// ---- Leaving and returning

void OfflineEarnings::LeaveGame()
{
    LeaveGame(Engine::The().LastFrameEnd());
}

void OfflineEarnings::LeaveGame(double since)
{
    // Until the start has paid, all this time still belongs to the absence before it.
    if (m_TimestampAway >= 0 || !UserAccountManager::HasInstance()
        || !UserAccountManager::Instance()->m_UserData.m_IsTimeAwayPaid)
        return;
    m_TimestampAway = since;
    // Whatever is saved until the return, the absence counts from here.
    TimeUtility::SetLastUpdatedTimestamp(m_TimestampAway);
    UserAccountManager::Instance()->m_UserData.m_IsTimeAwayPaid = false;
    if (Services::The().requests.CoverGame() || PlayerUIManager::Instance()->m_IsSharing)
        return;
    Services::The().notifications.Schedule(NotificationId,
        { .at = m_TimestampAway + GetCurrentOfflineKoinGenerationMaxDuration() / 1000,
            .title = std::string(Global_Localisation::GetText("PUSH_NOTIFICATION_KOINS_READY_TITLE")),
            .text = std::string(Global_Localisation::GetText("PUSH_NOTIFICATION_KOINS_READY_TEXT")),
            .icon = "notify_icon_small" });
}

void OfflineEarnings::ReturnToGame()
{
    double left = std::exchange(m_TimestampAway, -1);
    if (left < 0)
        return;
    Services::The().notifications.Cancel(NotificationId);
    bool isShort = TimeUtility::GetCurrentUnixTimestamp() - left < RestartAfter;
    if (Engine::The().WasCovered() || (isShort && PlayerUIManager::Instance()->m_IsSharing))
        UserAccountManager::Instance()->m_UserData.m_IsTimeAwayPaid = true; // a sign-in over the game is no absence
    else if (isShort || Services::The().social.IsAsking() || Occupation::Is(Occupation::Advert))
        GenerateOfflineKoins(); // a login, advert or purchase that he has begun stays open
    else
        Global_TransitionManager::Instance()->LoadLoadingScene(); // the new game pays it
}
