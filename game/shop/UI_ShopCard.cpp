#include "game/shop/UI_ShopCard.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/Payment.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/Rewards.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/screens/UI_Popup_ItemInfo.h"
#include "game/shop/ShopManager.h"
#include "game/shop/ShopProductsDataManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Popup.h"
#include "game/ui/UnlockFeedbackManager.h"

COMPONENT(UI_SeasonalShopButton);
COMPONENT(UI_ShopButton);

using Texts = Global_Localisation;

Fields UI_ShopCard::Bound()
{
    return { FIELD(m_IconImage), FIELD(m_TitleText), FIELD(m_InfoButton), FIELD(m_PurchaseButton) };
}

void UI_ShopCard::OnEnable()
{
    Listen<&UI_ShopCard::ShowInfo>(m_InfoButton->Clicked);
    Listen<&UI_ShopCard::ShowPurchaseConfirmationPrompt>(m_PurchaseButton->Clicked);
}

void UI_ShopCard::AskToBuy(const std::string& name, Callback<> purchase, bool insufficientGems)
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIPopup);
    UI_Popup::Ask({ .title = Texts::GetText("POPUP_CONFIRMPURCHASE_TITLE"),
        .message = Texts::GetText("POPUP_CONFIRMPURCHASE_DESC", name),
        .picture = m_IconImage->GetSprite(),
        .yes = { .action = std::move(purchase) },
        .no = Dialog::No(),
        .insufficientGems = insufficientGems });
}

// ---- For gems

void UI_SeasonalShopButton::Initialise(const SeasonalShopProductData& product)
{
    m_ProductData = product;
    m_IconImage->SetSprite(PrefabDataManager::Instance()->GetIconSprite(product.m_ProductType, product.m_ProductID));
    m_TitleText->SetText(Texts::GetText(product.m_ProductID + "_NAME"));
    m_PurchaseButton->SetText(product.m_Price);
}

void UI_SeasonalShopButton::ShowInfo()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    UI_Panel::Instance()->Open<UI_Popup_ItemInfo>(m_ProductData);
}

void UI_SeasonalShopButton::ShowPurchaseConfirmationPrompt()
{
    bool canPay = UserAccountManager::Instance()->GetGems() >= m_ProductData.m_Price;
    AskToBuy(m_TitleText->GetText(),
        canPay ? To<&UI_SeasonalShopButton::PurchaseItem>(this, m_ProductData) : Callback<>(), !canPay);
}

void UI_SeasonalShopButton::PurchaseItem(SeasonalShopProductData product)
{
    if (!Payment::CanPayGems(product.m_Price))
        return;
    if (!Rewards::Instance()->GetReward(product.m_ProductType, 1, product.m_ProductID))
        return PlayerUIManager::Refuse("POPUP_ERROR_PRODUCT_UNAVAILABLE");
    Payment::PayGems(product.m_Price);
    if (product.m_ProductType != RewardTypeEnum::BUILDINGS)
        return; // the player follows his new troop; the menu comes back by itself
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISpawnBuilding);
    UnlockFeedbackManager::Instance()->WelcomeBuilding(product.m_ProductID);
    UI_BottomSlidingPanel::Instance()->m_UseLastSelectedIndex = true; // back to the shop when it is opened again
}

// ---- For pocket money

Fields UI_ShopButton::Bound()
{
    return UI_ShopCard::Bound()
        + Fields { FIELD(m_SaleIcon), FIELD(m_SaleText), FIELD(m_Package), FIELD(m_PackageIcon), FIELD(m_PackageAmount),
              FIELD(m_Tile) };
}

void UI_ShopButton::Initialise(const ShopProductData& product)
{
    m_ProductData = &product;
    bool isGems = product.m_RewardType == RewardTypeEnum::GEMS;
    auto icon = Assets::Load<Sprite>(product.m_IconPath);
    m_IconImage->SetSprite(icon);
    m_PackageIcon->SetSprite(icon);
    m_Package->SetActive(isGems);
    m_Tile->SetActive(!isGems);
    m_TitleText->SetText(Texts::GetText(product.m_Title));
    m_PurchaseButton->SetText(product.m_Price);
    m_PackageAmount->SetText(product.m_Amount);
    m_SaleIcon->SetActive(product.m_IsOnSale);
    if (product.m_IsOnSale)
        m_SaleText->SetText(Texts::GetText(product.m_SaleText));
}

const std::string& UI_ShopButton::ProductId() const
{
    return m_ProductData->m_ProductID;
}

void UI_ShopButton::ShowInfo()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    UI_Panel::Instance()->Open<UI_Popup_ItemInfo>(*m_ProductData);
}

void UI_ShopButton::ShowPurchaseConfirmationPrompt()
{
    AskToBuy(m_TitleText->GetText(), To<&UI_ShopButton::PurchaseItem>(this, m_ProductData->m_ProductID));
}

void UI_ShopButton::PurchaseItem(std::string productId)
{
    ShopManager::Instance()->BuyProductID(productId);
}
