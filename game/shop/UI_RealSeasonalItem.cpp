/*
 * Fills and sells the cards of the season's shop. An item priced in the season's money is checked,
 * granted and paid for here, while the premium troop is handed to ShopManager under its product
 * id. Both are drawn by Show, and at the press a filled or empty m_ProductId decides between the
 * two ways. Package cards trade gems for the season's money.
 */
#include "game/shop/UI_RealSeasonalItem.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/Payment.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/Rewards.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/screens/UI_Popup_ItemInfo.h"
#include "game/shop/RealSeasonalShopDataManager.h"
#include "game/shop/ShopManager.h"
#include "game/shop/ShopProductsDataManager.h"
#include "game/shop/UI_RealSeasonalShop.h"
#include "game/troops/Troop_DataScript.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/RewardBurst.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Popup.h"
#include "game/ui/UnlockFeedbackManager.h"

COMPONENT(UI_RealSeasonalShop_ItemBar);
COMPONENT(UI_RealSeasonalPackage_ItemBar);

// ---- Troops and houses

Fields UI_RealSeasonalShop_ItemBar::Bound()
{
    return UI_ShopCard::Bound()
        + Fields { FIELD(m_BuyText), FIELD(m_ItemThemeText), FIELD(m_ThemeIcon), FIELD(m_Theme), FIELD(m_Premium),
              FIELD(m_Tile), FIELD(m_Tiles) };
}

void UI_RealSeasonalShop_ItemBar::Init(const RealSeasonalShopItemData& item)
{
    using Shop = RealSeasonalShopDataManager;
    bool isOpen = Shop::Instance()->IsPassUnlockRequirement(item);
    Show(item, isOpen ? "" : Shop::GetLocalisedUnlockRequirementText(item));
    // Rows are filled again and again, so an id left by a premium troop would send this item's
    // purchase to the store.
    m_ProductId.clear();
    m_PurchaseButton->SetText(item.m_Cost);
    // A locked item looks unaffordable even when the money would do.
    m_PurchaseButton->SetAffordable(isOpen && UserAccountManager::Instance()->GetSeasonalCurrency() >= item.m_Cost);
}

void UI_RealSeasonalShop_ItemBar::Init(const ShopProductData& product)
{
    // The prefab may be missing, in which case the troop counts as not being a ground unit.
    auto troop = PrefabDataManager::Instance()->GetTroopPrefab(product.m_TechnicalName);
    Show({ .m_ItemType = SeasonalShopItemType::TROOP,
             .m_TechName = product.m_TechnicalName,
             .m_TroopRace = RaceOf(product.m_TechnicalName),
             .m_IsGround = troop && troop->Get<Troop_DataScript>()->m_IsGroundUnit },
        "");
    m_ProductId = product.m_ProductID;
    // The store's price replaces what Show was given, and the balance of the season's money plays
    // no part.
    m_PurchaseButton->SetText(product.m_Price);
    m_PurchaseButton->SetAffordable(true);
}

void UI_RealSeasonalShop_ItemBar::Show(const RealSeasonalShopItemData& item, const std::string& locked)
{
    using Texts = Global_Localisation;
    using Shop = RealSeasonalShopDataManager;
    m_ItemData = item;
    m_TitleText->SetText(Texts::GetText(item.m_TechName + "_NAME"));
    m_IconImage->SetSprite(Shop::GetIcon(item));
    // A cost of 0 is the mark of a premium item, so nothing sold for the season's money may cost
    // 0.
    bool hasTheme = item.m_Theme != SeasonTheme::NONE, isPremium = item.m_Cost == 0;
    m_Theme->SetActive(hasTheme);
    if (hasTheme) {
        m_ItemThemeText->SetText(Shop::GetLocalisedThemeTextID(item.m_Theme));
        m_ThemeIcon->SetSprite(Shop::GetThemeIcon(item.m_Theme));
    }
    // An odd theme value takes tile 1 and an even one tile 2: theme 3 gives 2 - 1 = 1, theme 4
    // gives 2 - 0 = 2. m_Tiles needs three entries, or at() throws.
    m_Tile->SetSprite(m_Tiles.at(hasTheme ? 2 - size_t(item.m_Theme) % 2 : 0));
    m_Premium->SetActive(isPremium);
    m_Premium->SetSiblingIndex(0); // behind what the row has from its template

    m_BuyText->SetText(locked.empty() ? Texts::GetText("BUILDING_BUY_PREFIX") : std::string_view(locked));
    // The lines can only be counted once the text is set, so this has to follow SetText.
    Rect::Of(m_PurchaseButton->Object())
        ->SetHeight(m_BuyText->LineCount() > 1 ? 90 : 108); // room for two lines over it
    m_PurchaseButton->iconImage->Object().SetActive(!isPremium);
    m_PurchaseButton->ChangeIconSprite(Global_GameSettings::Instance()->GetSeasonalSprite());
}

void UI_RealSeasonalShop_ItemBar::ShowInfo()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    UI_Panel::Instance()->Open<UI_Popup_ItemInfo>(m_ItemData);
}

// A store product goes straight to the question. For the rest, a locked item only repeats the text
// that bars it, and the question comes up only when the money is there.
void UI_RealSeasonalShop_ItemBar::ShowPurchaseConfirmationPrompt()
{
    if (!m_ProductId.empty())
        return AskToBuy(
            m_TitleText->GetText(), To<&UI_RealSeasonalShop_ItemBar::PurchasePremiumItem>(this, m_ProductId));
    if (!RealSeasonalShopDataManager::Instance()->IsPassUnlockRequirement(m_ItemData))
        return PlayerUIManager::Instance()->AddErrorMessage(m_BuyText->GetText(), true);
    if (CanPay(m_ItemData))
        AskToBuy(m_TitleText->GetText(), To<&UI_RealSeasonalShop_ItemBar::PurchaseItem>(this, m_ItemData));
}

// On false the player has already been told and offered the packages, so callers simply stop.
bool UI_RealSeasonalShop_ItemBar::CanPay(const RealSeasonalShopItemData& item)
{
    using Texts = Global_Localisation;
    if (Payment::CanPaySeasonalCurrency(item.m_Cost))
        return true;
    UI_Popup::Ask(
        { .title = Texts::GetText("POPUP_INSUFFICIENTSEASONAL_TITLE", RealSeasonalShopDataManager::GetMoneyName()),
            .message = Texts::GetText("POPUP_INSUFFICIENTSEASONAL_DESC", RealSeasonalShopDataManager::GetMoneyName()),
            .yes = { .action = To<&UI_RealSeasonalShop_ItemBar::ShowPackages>(this) },
            .no = Dialog::No(),
            .isFinal = false });
    return false;
}

// The card has to sit below a UI_RealSeasonalShop. The tab changes just as if it had been pressed,
// with its sound.
void UI_RealSeasonalShop_ItemBar::ShowPackages()
{
    Object().GetInParents<UI_RealSeasonalShop>()->OnTabPressed(UI_RealSeasonalShop::PACKAGES);
}

void UI_RealSeasonalShop_ItemBar::PurchaseItem(RealSeasonalShopItemData item)
{
    // Checked a second time, as the balance may have changed while the question was open.
    if (!CanPay(item))
        return;
    // The reward comes before the payment, so a refused one costs nothing.
    if (!Rewards::Instance()->GetReward(item.RewardType(), 1, item.m_TechName))
        return PlayerUIManager::Refuse("POPUP_ERROR_PRODUCT_UNAVAILABLE");
    Payment::PaySeasonalCurrency(item.m_Cost);
    // A troop for all races sends COLLECT_SMOLTROOP, COLLECT_PLEMTROOP and COLLECT_TECKTROOP, one
    // step each. Items of a single race send nothing from here.
    if (item.m_TroopRace == TroopRace::ALL)
        for (const char* people : { "SMOL", "PLEM", "TECK" }) // it counts for each of them
            GlobalEvents::SendAchievementProgressEvent(
                fmt::format("COLLECT_{}{}", people, EnumName(item.m_ItemType)), 1);
    // The sound and the welcome below are for houses alone.
    if (item.m_ItemType != SeasonalShopItemType::BUILDING)
        return;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISpawnBuilding);
    UnlockFeedbackManager::Instance()->WelcomeBuilding(item.m_TechName);
}

void UI_RealSeasonalShop_ItemBar::PurchasePremiumItem(std::string productId)
{
    ShopManager::Instance()->BuyProductID(productId);
    for (const char* category : { "COLLECT_SEASONTROOP", "COLLECT_SMOLTROOP" }) // for the wish alone
        GlobalEvents::SendAchievementProgressEvent(category, 1);
}

// ---- Packages

Fields UI_RealSeasonalPackage_ItemBar::Bound()
{
    return UI_ShopCard::Bound() + Fields { FIELD(m_PackageAmountText), FIELD(m_SeasonalCurrencyIcon) };
}

// The cost is in gems. Whether the player has enough is settled at the press, not while filling
// the card.
void UI_RealSeasonalPackage_ItemBar::Init(const RealSeasonalShopItemData& package)
{
    m_ItemData = package;
    m_TitleText->SetText(Global_Localisation::GetText(package.m_TechName + "_NAME"));
    m_IconImage->SetSprite(RealSeasonalShopDataManager::GetIcon(package));
    m_PackageAmountText->SetText(package.m_Quantity);
    m_SeasonalCurrencyIcon->SetSprite(Global_GameSettings::Instance()->GetSeasonalSprite());
    m_PurchaseButton->SetText(package.m_Cost);
}

void UI_RealSeasonalPackage_ItemBar::ShowInfo()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    UI_Panel::Instance()->Open<UI_Popup_ItemInfo>(m_ItemData);
}

void UI_RealSeasonalPackage_ItemBar::ShowPurchaseConfirmationPrompt()
{
    // With too few gems the question still opens, but it carries an empty callback, so no answer
    // can start PurchaseItem.
    bool canPay = UserAccountManager::Instance()->GetGems() >= m_ItemData.m_Cost;
    AskToBuy(m_TitleText->GetText(),
        canPay ? To<&UI_RealSeasonalPackage_ItemBar::PurchaseItem>(this, m_ItemData) : Callback<>(), !canPay);
}

void UI_RealSeasonalPackage_ItemBar::PurchaseItem(RealSeasonalShopItemData package)
{
    // Checks and pays in one step. When it fails, nothing has been given yet.
    if (!Payment::PayGems(package.m_Cost))
        return;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISpawnFacility);
    // The burst grows with the package: 100 gives 100 / 5 + 5 = 25 pieces, and the smallest
    // package still gives 5.
    ShowRewardBurst(PrefabDataManager::Instance()->m_FXCandyCaneBought, package.m_Quantity / 5 + 5);
    PlayerUIManager::Announce(
        "POPUP_FLOATMESSAGE_CURRENCYPURCHASED", package.m_Quantity, RealSeasonalShopDataManager::GetMoneyName());
    UserAccountManager::Instance()->IncrementSeasonalCurrency(package.m_Quantity);
}
