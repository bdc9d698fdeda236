#include "game/ui/StandardDialogs.h"
#include "engine/base/Random.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/shop/AdsManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"

namespace {

constexpr const char* WelcomeBackIcon = "UI/UIAssets/UI_POPUP_WELCOMEBACK";
constexpr const char* PiratesIcon = "UI/UIAssets/UI_POPUP_PIRATESDEFEATED";
constexpr const char* GemsIcon = "UI/UIAssets/UI_POPUP_WATCHVIDEO_GEMS";

std::string Localised(std::string_view id)
{
    return std::string(Global_Localisation::GetText(id));
}

bool IsAdReady()
{
    return AdsManager::HasInstance() && AdsManager::Instance()->IsAdReady();
}

}

// ---- Any dialog

void StandardDialogs::CreatePopup(Text titleId, Text msgId, Text confirmBtnText, Text cancelBtnText,
    PopupClicked confirmAction, PopupClicked cancelAction)
{
    if (auto popup = UI_Panel::Instance()->GetPopup())
        popup->SetupPopup(titleId, msgId, confirmBtnText, cancelBtnText, confirmAction, cancelAction);
}

void StandardDialogs::CreatePopupOneButton(
    Text titleId, Text msgId, Text btnText, PopupClicked action, bool useRedButton)
{
    if (auto popup = UI_Panel::Instance()->GetPopup())
        popup->SetupPopupOneButton(titleId, msgId, btnText, action, useRedButton);
}

void StandardDialogs::CreatePopupWithIcon(Text spritePath, Text titleId, Text msgId, Text confirmBtnText,
    Text cancelBtnText, PopupClicked confirmAction, PopupClicked cancelAction)
{
    if (auto popup = UI_Panel::Instance()->GetPopup())
        popup->SetupPopupWithIcon(
            spritePath, titleId, msgId, confirmBtnText, cancelBtnText, confirmAction, cancelAction);
}

void StandardDialogs::CreatePopupWithIcon(Ref<Sprite> sprite, Text titleId, Text msgId, Text confirmBtnText,
    Text cancelBtnText, PopupClicked confirmAction, PopupClicked cancelAction, bool insufficientGems)
{
    if (auto popup = UI_Panel::Instance()->GetPopup()) {
        popup->SetupPopupWithIcon(sprite, titleId, msgId, confirmBtnText, cancelBtnText, confirmAction, cancelAction);
        popup->m_InsufficientGems = insufficientGems;
    }
}

void StandardDialogs::CreatePopupOneButtonWithIcon(
    Text spritePath, Text titleId, Text msgId, Text btnText, PopupClicked action, bool useRedButton)
{
    if (auto popup = UI_Panel::Instance()->GetPopup())
        popup->SetupPopupOneButtonWithIcon(spritePath, titleId, msgId, btnText, action, useRedButton);
}

// ---- Welcome back

void StandardDialogs::CreateOfflineKoinGeneratedPopup(Text spritePath, Text titleId, Text msgId, Text confirmBtnText,
    Text cancelBtnText, PopupClicked confirmAction, PopupClicked cancelAction, Text koinsGenerated)
{
    if (!m_OfflineKoinsPopup || m_OfflineKoinsPopup->IsDestroyed())
        m_OfflineKoinsPopup = UI_Panel::Instance()->GetPopup();
    if (m_OfflineKoinsPopup)
        m_OfflineKoinsPopup->SetupOfflineKoinGeneratedPopup(
            spritePath, titleId, msgId, confirmBtnText, cancelBtnText, confirmAction, cancelAction, koinsGenerated);
}

void StandardDialogs::CreateOfflineKoinGeneratedPopupOneButton(Text spritePath, Text titleId, Text msgId,
    Text koinsGenerated, Text btnText, PopupClicked action, bool useRedButton)
{
    if (!m_OfflineKoinsPopup || m_OfflineKoinsPopup->IsDestroyed())
        m_OfflineKoinsPopup = UI_Panel::Instance()->GetPopup();
    m_OfflineKoins.clear();
    if (m_OfflineKoinsPopup)
        m_OfflineKoinsPopup->SetupOfflineKoinGeneratedPopupOneButton(
            spritePath, titleId, msgId, btnText, action, useRedButton, koinsGenerated);
}

void StandardDialogs::ShowOfflineKoinsEarned(int, const ZimzimNumber& koinsEarned)
{
    KoinsGenerationManager::Instance()->GeneratePassiveKoinsOffline(false);
    m_OfflineKoins = koinsEarned.GetBigNumberFormat();
    GreetWithKoins();
}

void StandardDialogs::OfferToDoubleKoins()
{
    if (m_OfflineKoinsPopup && !m_OfflineKoinsPopup->IsDestroyed() && !m_OfflineKoins.empty())
        GreetWithKoins();
}

void StandardDialogs::GreetWithKoins()
{
    std::string message = Global_Localisation::GetText("POPUP_WELCOME_TEXT", m_OfflineKoins);
    bool hasAdvert = IsAdReady();
    if (hasAdvert)
        message += " " + Localised("POPUP_WELCOME_EXTRA");
    CreateOfflineKoinGeneratedPopup(WelcomeBackIcon, Localised("POPUP_WELCOME_TITLE"), message,
        Localised(hasAdvert ? "POPUP_WELCOME_BUTTON_WATCH" : "MENU_REWARDS_OK"),
        hasAdvert ? Localised("POPUP_WELCOME_BUTTON_NO") : "",
        hasAdvert ? To<&KoinsGenerationManager::WatchAds>(KoinsGenerationManager::Instance().Get()) : PopupClicked(),
        nullptr, m_OfflineKoins + " " + Localised("KOINS_NAME"));
}

// ---- Pirates

void StandardDialogs::CreateRareSpawnPopup(Text rewardNumber)
{
    std::string title = Localised("POPUP_RARESPAWN_DESTROYED_TITLE"),
                message = Global_Localisation::GetText("POPUP_RARESPAWN_DESTROYED_DESC", rewardNumber);
    if (!IsAdReady())
        return CreatePopupOneButtonWithIcon(PiratesIcon, title, message, Localised("MENU_REWARDS_OK"), nullptr, false);
    CreatePopupWithIcon(PiratesIcon, title, message + " " + Localised("POPUP_RARESPAWN_DESTROYED_EXTRA"),
        Localised("POPUP_CONFIRMPURCHASE_BUTTON_YES"), Localised("POPUP_CONFIRMPURCHASE_BUTTON_NO"),
        To<&AdsManager::ShowRewardedAd>(AdsManager::Instance().Get(), AdsType::RARE_SPAWN), nullptr);
}

void StandardDialogs::PayForPirateAdvert()
{
    auto settings = Global_GameSettings::Instance();
    int amount = Random::Range(settings->m_RareSpawnMinGemsReward, settings->m_RareSpawnMaxGemsReward + 1);
    CreatePopupOneButton(Localised("MENU_SHOP_LABEL_EARNGEMS"),
        Global_Localisation::GetText("WATCHAD_END_TEXT", amount), Localised("MENU_REWARDS_OK"), nullptr, false);
    UserAccountManager::Instance()->IncrementGems(amount);
}

// ---- Gems and adverts

void StandardDialogs::OfferGems()
{
    CreatePopupWithIcon(GemsIcon, Localised("POPUP_INSUFFICIENTGEMS_TITLE"), Localised("POPUP_INSUFFICIENTGEMS_DESC"),
        Localised("POPUP_CONFIRMPURCHASE_BUTTON_YES"), Localised("POPUP_CONFIRMPURCHASE_BUTTON_NO"),
        To<&StandardDialogs::ShowGemShop>(PlayerUIManager::Instance().Get()), nullptr);
}

void StandardDialogs::ShowGemShop()
{
    while (UI_Panel::Instance()->IsPopUpShowing())
        UI_Panel::Instance()->OnCloseBtnClicked();
    auto menu = UI_BottomSlidingPanel::Instance();
    if (!menu->m_IsPanelOpen)
        menu->OnClickPanelArrow();
    if (menu->HasTab(UI_BottomSlidingPanel::GEM_SHOP))
        menu->OnClickCategoryBarButton(UI_BottomSlidingPanel::GEM_SHOP);
    else
        PlayerUIManager::Instance()->AddErrorMessage(Localised("MENU_BUILD_LABEL_COMINGSOON"), true);
}

void StandardDialogs::ShowNoAdsPopup()
{
    CreatePopupOneButton(Localised("POPUP_ERRORADS_TITLE"), Localised("POPUP_ERRORADS_MSG"),
        Localised("MENU_REWARDS_OK"), nullptr, false);
}

void StandardDialogs::ShowAdsFailedPopup()
{
    CreatePopupOneButton(Localised("POPUP_ADS_FAILED_TITLE"), Localised("POPUP_ADS_FAILED_MSG"),
        Localised("MENU_REWARDS_OK"), nullptr, false);
}

void StandardDialogs::AskToQuit()
{
    CreatePopup(Localised("POPUP_QUIT_TITLE"), Localised("POPUP_QUIT_MESSAGE"),
        Localised("POPUP_CONFIRMPURCHASE_BUTTON_YES"), Localised("POPUP_CONFIRMPURCHASE_BUTTON_NO"),
        Callback<>([] { World::The().Quit(); }), nullptr);
}
