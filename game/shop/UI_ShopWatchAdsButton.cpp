#include "game/shop/UI_ShopWatchAdsButton.h"
#include "engine/motion/Tween.h"
#include "game/localisation/Global_Localisation.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/shop/AdsManager.h"
#include "game/ui/UI_Popup.h"

COMPONENT(UI_ShopWatchAdsButton);

void UI_ShopWatchAdsButton::OnEnable()
{
    Listen<&UI_ShopWatchAdsButton::ShowAdPopupPrompt>(m_WatchButton->Clicked);
}

void UI_ShopWatchAdsButton::UpdateNumberOfAdsText(int ads)
{
    if (std::exchange(m_Ads, ads) == ads)
        return;
    m_NumberOfAdsAvailableText->SetText(ads);
    Tween::Pop(m_Badge, 0.4f, 1.3f);
}

void UI_ShopWatchAdsButton::ShowAdPopupPrompt()
{
    using Texts = Global_Localisation;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIPopup);
    UI_Popup::Ask({ .title = Texts::GetText("MENU_SHOP_LABEL_EARNGEMS"),
        .message = Texts::GetText("SHOP_WATCHAD_COOLDOWN"),
        .icon = "UI/UIAssets/UI_POPUP_WATCHVIDEO_GEMS",
        .yes = { Texts::GetText("POPUP_WELCOME_BUTTON_WATCH"),
            To<&AdsManager::ShowRewardedAd>(AdsManager::Instance().Get(), AdsType::EARN_GEMS) },
        .no = { Texts::GetText("POPUP_WELCOME_BUTTON_NO") },
        .hasAdvert = true });
}
