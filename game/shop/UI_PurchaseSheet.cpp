/*
 * Shows the product the store is offering and passes the player's answer back to it. Open puts the
 * sheet on the panel, Initialise fills it from the offer and Buy accepts, while any other way of
 * closing ends in OnDestroy, which declines. The offer stays with the purchases service, and each
 * step reads it from there.
 */
#include "game/shop/UI_PurchaseSheet.h"
#include "engine/platform/Services.h"
#include "game/localisation/Global_Localisation.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/shop/ShopProductsDataManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_PurchaseSheet);

Fields UI_PurchaseSheet::Bound()
{
    return { FIELD(m_Icon), FIELD(m_NameText), FIELD(m_AmountText), FIELD(m_DescriptionText), FIELD(m_PriceText),
        FIELD(m_PurseText), FIELD(m_Amount), FIELD(m_BuyButton), ACTION(Buy) };
}

void UI_PurchaseSheet::Open()
{
    // If the sheet can't be shown, nobody could answer the offer, so it is declined at once.
    if (!UI_Panel::HasInstance() || !UI_Panel::Instance()->Open<UI_PurchaseSheet>())
        Services::The().purchases.Decline();
}

void UI_PurchaseSheet::Initialise()
{
    const Purchases& store = Services::The().purchases;
    const StoreProduct& offered = *store.Offered();
    auto product = ShopProductsDataManager::GetShopProductData(offered.id);
    bool isGems = product->m_RewardType == RewardTypeEnum::GEMS;
    m_Icon->SetSprite(Assets::Load<Sprite>(product->m_IconPath));
    m_NameText->SetText(Global_Localisation::GetText(product->m_Title));
    m_AmountText->SetText(product->m_Amount);
    m_Amount->SetActive(isGems);
    m_DescriptionText->SetText(Global_Localisation::GetText(product->m_Description));
    m_DescriptionText->Object().SetActive(!isGems);
    m_PriceText->SetText(offered.price);
    // The purse is in cents: 1205 reads as "$12.05".
    m_PurseText->SetText(fmt::format("${}.{:02}", store.Purse() / 100, store.Purse() % 100));
    m_BuyButton->SetAffordable(store.CanPay());
}

void UI_PurchaseSheet::Buy()
{
    Purchases& store = Services::The().purchases;
    if (!store.CanPay())
        return PlayerUIManager::Refuse("STORE_PURSE_TOO_LITTLE");
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIActivateSpecialAbility);
    // Must come before PopPanel, because the sheet's destruction declines.
    store.Accept();
    UI_Panel::Instance()->PopPanel();
}

// However it goes away.
void UI_PurchaseSheet::OnDestroy()
{
    Services::The().purchases.Decline();
}
