/*
 * Fills in the texts, icons and answers of common dialogs and opens them through UI_Popup::Ask.
 * Events about gems and adverts set off some of them, direct calls the others. The greeting and
 * the pirates' loot run as routines that can wait until the player is free, and both offer a video
 * only when an advert is ready. The greeting and the dialog after its advert share
 * m_OfflineKoinsPopup; m_OfflineKoins tells them apart, as it is empty for the second.
 */
#include "game/ui/StandardDialogs.h"
#include "engine/Engine.h"
#include "engine/base/Random.h"
#include "game/core/GlobalEvents/Gems.h"
#include "game/core/GlobalEvents/Shop.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/shop/AdsManager.h"
#include "game/shop/UI_SeasonalShop.h"
#include "game/ui/Occupation.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Popup.h"

COMPONENT(StandardDialogs);

namespace {

using Texts = Global_Localisation;

constexpr const char* WelcomeBackIcon = "UI/UIAssets/UI_POPUP_WELCOMEBACK";
constexpr const char* PiratesIcon = "UI/UIAssets/UI_POPUP_PIRATESDEFEATED";
constexpr const char* GemsIcon = "UI/UIAssets/UI_POPUP_WATCHVIDEO_GEMS";

bool IsAdReady()
{
    // Having no advert manager simply counts as having no advert.
    return AdsManager::HasInstance() && AdsManager::Instance()->IsAdReady();
}

}

void StandardDialogs::OnEnable()
{
    Singleton::OnEnable();
    Listen<&StandardDialogs::OfferGems>(GlobalEvents::OnNotEnoughGems);
    Listen<&StandardDialogs::HandleAdsWatched>(GlobalEvents::OnAdFinished);
    Listen<&StandardDialogs::OfferToDoubleKoins>(AdsManager::s_RewardedLoaded);
}

// ---- Welcome back

bool StandardDialogs::IsGreeting() const
{
    // The reference is kept after the dialog closes, so being set is not enough.
    return m_OfflineKoinsPopup && !m_OfflineKoinsPopup->IsDestroyed();
}

void StandardDialogs::ShowOfflineKoinsEarned(const ZimzimNumber& koinsEarned)
{
    // Stored even while a greeting is waiting: no second routine starts, and the waiting one tells
    // the newest amount.
    m_KoinsToTell = koinsEarned.GetBigNumberFormat();
    if (!WillGreet())
        m_Greeting = Start(GreetWhenFree());
}

Routine StandardDialogs::GreetWhenFree()
{
    // A player who isn't engaged is greeted at once, even with a screen open; one who is must be
    // free of both first.
    if (Occupation::Is(Occupation::Engaged))
        co_await Occupation::UntilFreeOf(Occupation::Engaged | Occupation::Screen);
    // Taken over only after the wait, so this stays the amount of the dialog that is shown.
    m_OfflineKoins = m_KoinsToTell;
    GreetWithKoins();
    UI_Panel::Instance()->IgnoreTaps();
}

void StandardDialogs::OfferToDoubleKoins()
{
    // The empty text keeps the dialog of doubled koins, which uses the same reference, from being
    // turned back into the greeting.
    if (IsGreeting() && !m_OfflineKoins.empty())
        GreetWithKoins();
}

void StandardDialogs::GreetWithKoins()
{
    std::string message = Texts::GetText("POPUP_WELCOME_TEXT", m_OfflineKoins),
                koins = fmt::format("{} {}", m_OfflineKoins, Texts::GetText("KOINS_NAME"));
    Dialog dialog { .title = Texts::GetText("POPUP_WELCOME_TITLE"), .icon = WelcomeBackIcon, .koins = koins };
    // Without an advert the dialog has only its message and amount; a later load event runs this
    // again and adds the offer.
    if (IsAdReady()) {
        message += fmt::format(" {}", Texts::GetText("POPUP_WELCOME_EXTRA"));
        dialog.yes = { Texts::GetText("POPUP_WELCOME_BUTTON_WATCH"),
            To<&KoinsGenerationManager::WatchAds>(KoinsGenerationManager::Instance().Get()) };
        dialog.no = { Texts::GetText("POPUP_WELCOME_BUTTON_NO") };
        dialog.hasAdvert = true;
    }
    dialog.message = message;
    // An open greeting is refilled in place instead of getting a second dialog beside it.
    if (IsGreeting())
        m_OfflineKoinsPopup->Setup(dialog);
    else
        m_OfflineKoinsPopup = UI_Popup::Ask(dialog);
}

void StandardDialogs::ShowDoubledKoins(const ZimzimNumber& koinsEarned)
{
    // Must be empty from here on, or the next loaded advert would offer the doubling again.
    m_OfflineKoins.clear();
    std::string amount = koinsEarned.GetBigNumberFormat();
    m_OfflineKoinsPopup = UI_Popup::Ask({ .title = Texts::GetText("POPUP_WELCOME_TITLE"),
        .message = Texts::GetText("POPUP_WELCOME_ADWATCHED", amount),
        .icon = WelcomeBackIcon,
        .koins = Texts::GetText("POPUP_WELCOME_CLAIM"),
        .yes = { fmt::format("{} {}", amount, Texts::GetText("KOINS_NAME")) } });
}

// ---- Pirates

void StandardDialogs::CreateRareSpawnPopup(const std::string& rewardNumber)
{
    Start(TellOfLoot(rewardNumber));
}

// At once, or after what he has turned to while his towers fought on.
Routine StandardDialogs::TellOfLoot(std::string rewardNumber)
{
    // Waits until the player does nothing but perhaps read the greeting. The routine holds its own
    // copy of the text, since the caller's string may be gone by then.
    co_await Until([] { return !Occupation::Is(Occupation::Everything & ~Occupation::Greeting); });
    std::string message = Texts::GetText("POPUP_RARESPAWN_DESTROYED_DESC", rewardNumber);
    Dialog dialog {
        .title = Texts::GetText("POPUP_RARESPAWN_DESTROYED_TITLE"), .icon = PiratesIcon, .koins = rewardNumber
    };
    // Asked after the wait, because an advert may have come or gone meanwhile.
    if (IsAdReady()) {
        message += fmt::format(" {}", Texts::GetText("POPUP_RARESPAWN_DESTROYED_EXTRA"));
        dialog.yes = { .action = To<&AdsManager::ShowRewardedAd>(AdsManager::Instance().Get(), AdsType::RARE_SPAWN) };
        dialog.no = Dialog::No();
        dialog.hasAdvert = true;
    }
    dialog.message = message;
    UI_Popup::Ask(dialog);
    UI_Panel::Instance()->IgnoreTaps();
}

void StandardDialogs::HandleAdsWatched(int advertKind)
{
    // Other kinds of advert reach this handler too and must not give gems.
    if (advertKind != int(AdsType::RARE_SPAWN))
        return;
    auto settings = Global_GameSettings::Instance();
    GiveAdvertGems(Random::Range(settings->m_RareSpawnMinGemsReward, settings->m_RareSpawnMaxGemsReward + 1));
}

// ---- Gems and adverts

void StandardDialogs::GiveAdvertGems(int amount)
{
    UI_Popup::Ask({ .title = Texts::GetText("MENU_SHOP_LABEL_EARNGEMS"),
        .message = Texts::GetText("WATCHAD_END_TEXT", amount),
        .icon = "Icons/gems-1" });
    // Added right away, not when the dialog is closed.
    UserAccountManager::Instance()->IncrementGems(amount);
}

void StandardDialogs::OfferGems()
{
    UI_Popup::Ask({ .title = Texts::GetText("POPUP_INSUFFICIENTGEMS_TITLE"),
        .message = Texts::GetText("POPUP_INSUFFICIENTGEMS_DESC"),
        .icon = GemsIcon,
        .yes = { .action = To<&StandardDialogs::ShowGemShop>(this) },
        .no = Dialog::No(),
        .isFinal = false });
}

void StandardDialogs::ShowGemShop()
{
    // Ends only when no pop-up shows, so the clicks must really close them.
    while (UI_Panel::Instance()->IsPopUpShowing())
        UI_Panel::Instance()->OnCloseBtnClicked();
    auto menu = UI_BottomSlidingPanel::Instance();
    // The order matters: first the panel, then its category, then the packages within that.
    if (!menu->m_IsPanelOpen)
        menu->OnClickPanelArrow();
    menu->OnClickCategoryBarButton(UI_BottomSlidingPanel::GEM_SHOP);
    PlayerUIManager::Instance()->m_SeasonalShop->OnTapGemButton(UI_SeasonalShop::PACKAGES);
}

void StandardDialogs::ShowNoAdsPopup()
{
    UI_Popup::Ask({ .title = Texts::GetText("POPUP_ERRORADS_TITLE"), .message = Texts::GetText("POPUP_ERRORADS_MSG") });
}

void StandardDialogs::ShowAdsFailedPopup()
{
    UI_Popup::Ask(
        { .title = Texts::GetText("POPUP_ADS_FAILED_TITLE"), .message = Texts::GetText("POPUP_ADS_FAILED_MSG") });
}

// ---- Leaving

void StandardDialogs::Quit()
{
    Engine::The().Quit();
}

void StandardDialogs::AskToQuit()
{
    UI_Popup::Ask({ .title = Texts::GetText("POPUP_QUIT_TITLE"),
        .message = Texts::GetText("POPUP_QUIT_MESSAGE"),
        .yes = { .action = To<&StandardDialogs::Quit>(this) },
        .no = Dialog::No() });
}
