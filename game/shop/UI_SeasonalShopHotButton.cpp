/*
 * Opens the season's shop and lights an icon on its button when the player's money has come to
 * reach something new. The balance at the last opening is remembered, and only items costing more
 * than that count as new. The check runs at the start and whenever the season's money changes.
 */
#include "game/shop/UI_SeasonalShopHotButton.h"
#include "game/core/GlobalEvents/Gems.h"
#include "game/core/Global_GameSettings.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/shop/RealSeasonalShopDataManager.h"
#include "game/shop/UI_RealSeasonalShop.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_SeasonalShopHotButton);

Fields UI_SeasonalShopHotButton::Bound()
{
    return { FIELD(m_ChristmasText), FIELD(m_NotificationIcon) };
}

void UI_SeasonalShopHotButton::OnEnable()
{
    // This override hides the base's version, so that has to be called by name.
    Singleton::OnEnable();
    Listen<&UI_SeasonalShopHotButton::LoadSeasonalShop>(Object().Get<UI_Button>()->Clicked);
    Listen<&UI_SeasonalShopHotButton::CheckIfAnyPurchasable>(GlobalEvents::OnSeasonalCurrencyChanged);
}

void UI_SeasonalShopHotButton::OnStart()
{
    Object().Get<UI_Button>()->ChangeIconSprite(Global_GameSettings::Instance()->GetSeasonalSprite());
    m_ChristmasText->SetText(RealSeasonalShopDataManager::GetLocalisedSeasonalShopTitle());
    CheckIfAnyPurchasable();
}

void UI_SeasonalShopHotButton::CheckIfAnyPurchasable()
{
    int money = UserAccountManager::Instance()->GetSeasonalCurrency();
    // Once money has been spent the old mark says nothing, so the comparison starts over from 0.
    if (money < m_PreviouslyCheckedAmount)
        m_PreviouslyCheckedAmount = 0;
    auto isNew = [&](const RealSeasonalShopItemData& item) {
        // With 100 remembered and 250 now, an item for 180 lights the icon and one for 80 doesn't.
        // Premium items cost 0 and never count.
        return item.m_Cost < money && item.m_Cost > m_PreviouslyCheckedAmount;
    };
    auto shop = RealSeasonalShopDataManager::Instance();
    m_NotificationIcon->SetActive(
        std::ranges::any_of(shop->m_TroopShopData, isNew) || std::ranges::any_of(shop->m_BuildingShopData, isNew));
}

void UI_SeasonalShopHotButton::LoadSeasonalShop()
{
    auto panel = UI_Panel::Instance();
    // Otherwise a second press would tear down the open shop and build it again.
    if (panel->IsOpen<UI_RealSeasonalShop>())
        return;
    panel->DestroyAllPanel();
    panel->Open<UI_RealSeasonalShop>();
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    // What the player can afford now counts as seen.
    m_PreviouslyCheckedAmount = UserAccountManager::Instance()->GetSeasonalCurrency();
    m_NotificationIcon->SetActive(false);
}
