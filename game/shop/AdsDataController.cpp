#include "game/shop/AdsDataController.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Services.h"
#include "game/core/GlobalEvents/Facilities.h"
#include "game/core/GlobalEvents/Shop.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/TimeUtility.h"
#include "game/economy/BoostDataContainer.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/shop/AdsManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Popup.h"

COMPONENT(AdsDataController);

using Texts = Global_Localisation;

Fields AdsDataController::Bound()
{
    return { FIELD(m_ActivateButton), FIELD(m_AdvertIcon), FIELD(m_TimeBacking), FIELD(m_CooldownTimeLeftText),
        FIELD(m_BoostContainers), FIELD(m_CooldownInSeconds) };
}

void AdsDataController::OnEnable()
{
    Listen<&AdsDataController::HandleAdsWatched>(GlobalEvents::OnAdFinished);
    Listen<&AdsDataController::ShowAdPopupPrompt>(m_ActivateButton->Clicked);
}

// ---- Resting

int AdsDataController::SecondsLeft() const
{
    auto saved = PlayerPreferenceInterface::Instance();
    double now = TimeUtility::GetCurrentUnixTimestamp(), left = saved->GetAdCooldownEndTimeStamp() - now;
    if (left > m_CooldownInSeconds) { // the clock was set back: from here on it counts anew
        left = m_CooldownInSeconds;
        saved->SetAdCooldownEndTimeStamp(now + left);
    }
    return int(std::ceil(std::max(left, 0.0))); // long past ones would fit into no whole number
}

bool AdsDataController::IsAnyBoostResting() const
{
    return std::ranges::any_of(
        m_BoostContainers, [](auto& boost) { return boost->GetState() == BoostState::COOLDOWN; });
}

void AdsDataController::OnUpdate()
{
    bool isOpen = UserAccountManager::IsUserDataReady()
        && std::ranges::any_of(m_BoostContainers, [](auto& boost) { return boost->GetButton()->IsActiveSelf(); });
    m_ActivateButton->SetActive(isOpen);
    int left = SecondsLeft();
    bool isUseful = left == 0 && IsAnyBoostResting();
    if (std::pair now(left, isUseful); !isOpen || std::exchange(m_Shown, now) == now)
        return;
    auto settings = Global_GameSettings::Instance();
    constexpr float Pale = 0.35f;
    m_ActivateButton->SetInteractable(left == 0); // with nothing to reset it says so
    m_ActivateButton->backingImage->SetColour(
        isUseful ? settings->m_OriginalButtonColor : settings->m_DarkenedButtonColor);
    m_ActivateButton->iconImage->SetOpacity(isUseful ? 1 : Pale);
    m_AdvertIcon->SetActive(isUseful);
    m_TimeBacking->SetActive(left > 0);
    m_CooldownTimeLeftText->SetText(TimeUtility::TimeToMinSecFormat(left));
}

// ---- The advert

void AdsDataController::ShowAdPopupPrompt()
{
    if (!IsAnyBoostResting())
        return PlayerUIManager::Refuse("POPUP_ERRORMSG_NOBOOSTRESTS");
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIPopup);
    UI_Popup::Ask({ .title = Texts::GetText("POPUP_BOOST_COOLDOWN_TITLE"),
        .message = Texts::GetText("POPUP_BOOST_COOLDOWN_TEXT"),
        .icon = "UI/UIAssets/UI_POPUP_RESETCOOLDOWN",
        .yes = { Texts::GetText("POPUP_GENERAL_OK"), To<&AdsDataController::ShowAd>(this) },
        .no = { Texts::GetText("POPUP_WELCOME_BUTTON_NO") } });
}

void AdsDataController::ShowAd()
{
    if (!Services::The().device.IsOnline()) {
        UI_Popup::Ask(
            { .title = Texts::GetText("POPUP_ERRORADS_TITLE"), .message = Texts::GetText("MENU_NOCONNECTION") });
        return;
    }
    if (!IsAnyBoostResting()) // the last rest has ended while he thought about it
        return PlayerUIManager::Refuse("POPUP_ERRORMSG_NOBOOSTRESTS");
    m_WatchAds = true;
    if (AdsManager::Instance()->IsAdReady())
        AdsManager::Instance()->ShowRewardedAd(AdsType::BOOST_RESET);
    else
        GlobalEvents::SendAdFinishedEvent(int(AdsType::BOOST_RESET)); // no advert is no reason to let him wait
}

void AdsDataController::HandleAdsWatched(int adType)
{
    if (adType != int(AdsType::BOOST_RESET) || !std::exchange(m_WatchAds, false))
        return;
    if (!IsAnyBoostResting()) // the last rest has ended during the advert, which he may have left for an hour
        return;
    GlobalEvents::SendResetBoostCooldowns();
    PlayerPreferenceInterface::Instance()->SetAdCooldownEndTimeStamp(
        TimeUtility::GetCurrentUnixTimestamp() + m_CooldownInSeconds);
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIActivateSpecialAbility);
    Start(Celebrate());
}

Routine AdsDataController::Celebrate()
{
    constexpr float Pause = 0.06f, Larger = 1.1f, Flashing = 0.3f;
    for (size_t i = 0; i < m_BoostContainers.size(); ++i) {
        auto button = m_BoostContainers[i]->GetButton();
        auto flash = button->Find("Flash");
        flash->Get<Image>()->SetOpacity(1);
        Tween::Field(flash, "Image.m_Colour.a", 0, Flashing);
        Tween::Pop(button, 1, Larger);
        co_await Seconds(Pause);
    }
}
