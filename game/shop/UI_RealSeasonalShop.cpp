/*
 * Runs the shop of the current season, with three tabs over two lists whose rows are filled
 * through callbacks. Init sorts the items once and keeps pointers to them, and ShowTab chooses the
 * list and its number of rows. Refresh runs when the season's money or the gems change and updates
 * the numbers and rows without sorting again, so nothing moves under the player's finger.
 */
#include "game/shop/UI_RealSeasonalShop.h"
#include "engine/motion/Tween.h"
#include "game/core/GlobalEvents/Camera.h"
#include "game/core/GlobalEvents/Gems.h"
#include "game/core/Global_GameSettings.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/shop/RealSeasonalShopDataManager.h"
#include "game/shop/ShopProductsDataManager.h"
#include "game/shop/UI_RealSeasonalItem.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_RealSeasonalShop);

namespace {
// Searches the seasonal category alone. The result points into the static product list, so it
// holds only while that list stays as it is; null means there is no premium row.
const ShopProductData* FindPremiumTroop(const std::string& techName)
{
    for (const auto& category : ShopProductsDataManager::m_ShopCategoryList)
        if (category.m_CategoryName == ShopCategoryEnum::SEASONAL)
            for (const auto& product : category.m_Products)
                if (product.m_TechnicalName == techName)
                    return &product;
    return nullptr;
}
}

Fields UI_RealSeasonalShop::Bound()
{
    return { FIELD(m_Tabs), FIELD(m_TopDecoration), FIELD(m_LeftDecoration), FIELD(m_RightDecoration),
        FIELD(m_LeftThemeIcon), FIELD(m_RightThemeIcon), FIELD(m_SeasonalCurrency), FIELD(m_FestiveAmountText),
        FIELD(m_JoyfulAmountText), FIELD(m_TitleText), FIELD(m_SeasonalCurrencyDisplayText), FIELD(m_GemDisplayText),
        FIELD(m_List), FIELD(m_PackageList) };
}

void UI_RealSeasonalShop::OnEnable()
{
    using This = UI_RealSeasonalShop;
    // The place of a button in m_Tabs is the tab it opens, so the buttons have to follow the order
    // of the Tab enum.
    for (int tab = 0; tab < int(m_Tabs.size()); ++tab)
        Listen<&This::OnTabPressed>(m_Tabs[size_t(tab)]->Clicked, tab);
    Listen<&This::Refresh>(GlobalEvents::OnSeasonalCurrencyChanged);
    Listen<&This::Refresh>(GlobalEvents::OnGemsChanged);
    Listen<&This::MakeRoom>(GlobalEvents::OnCameraModeChanged);
}

// ---- Filling

void UI_RealSeasonalShop::Init()
{
    auto shop = RealSeasonalShopDataManager::Instance();
    shop->CalculateCurrentSeasonOwned();
    Decorate();
    // Starts at the true balance, so that the first Refresh doesn't count up from 0.
    m_ShownMoney = UserAccountManager::Instance()->GetSeasonalCurrency();
    m_PremiumTroop = FindPremiumTroop(shop->GetPremiumTroopTechName());
    // These are pointers into the manager's vectors, which must not grow or be replaced while the
    // shop is open.
    m_Items[TROOPS] = InOrder(shop->m_TroopShopData);
    m_Items[BUILDINGS] = InOrder(shop->m_BuildingShopData);
    Refresh();
    // Comes last because the number of rows depends on m_Items and m_PremiumTroop.
    ShowTab(BUILDINGS);
}

void UI_RealSeasonalShop::Decorate()
{
    using Shop = RealSeasonalShopDataManager;
    auto settings = Global_GameSettings::Instance();
    auto dress = Shop::GetSeasonalDecoration();
    // Entry 0 belongs to the left side and entry 1 to the right; Refresh counts the owned items in
    // the same order.
    auto themes = Shop::GetSeasonTheme(settings->m_CurrentSeason);
    m_TopDecoration->SetSprite(dress.top);
    m_LeftDecoration->SetSprite(dress.side);
    m_RightDecoration->SetSprite(dress.side);
    m_LeftThemeIcon->SetSprite(Shop::GetThemeIcon(themes[0]));
    m_RightThemeIcon->SetSprite(Shop::GetThemeIcon(themes[1]));
    m_SeasonalCurrency->SetSprite(settings->GetSeasonalSprite());
    m_Tabs[PACKAGES]->ChangeIconSprite(Assets::Load<Sprite>(
        fmt::format("UI/UIAssets/Shop/Season/SHOP_SEASONAL_{}_BUY_PACK03", EnumName(settings->m_CurrentSeason))));
    m_TitleText->SetText(Shop::GetLocalisedSeasonalShopTitle());
}

// First what he can buy now, then what is too dear, then what is locked.
UI_RealSeasonalShop::Items UI_RealSeasonalShop::InOrder(const std::vector<RealSeasonalShopItemData>& items)
{
    // The lock is asked first, so a locked item lands in the last group however cheap it is. A
    // cost equal to the balance counts as payable.
    auto groupOf = [](const RealSeasonalShopItemData& item) {
        return !RealSeasonalShopDataManager::Instance()->IsPassUnlockRequirement(item) ? 2
            : UserAccountManager::Instance()->GetSeasonalCurrency() < item.m_Cost      ? 1
                                                                                       : 0;
    };
    // One pass for each group keeps the given order within it: with a balance of 100 and nothing
    // locked, costs of 50, 300 and 20 come out as 50, 20, 300.
    Items ordered;
    for (int group = 0; group < 3; ++group)
        for (const auto& item : items)
            if (groupOf(item) == group)
                ordered.push_back(&item);
    return ordered;
}

void UI_RealSeasonalShop::FillItem(SceneObject& row, int index)
{
    auto item = row.Get<UI_RealSeasonalShop_ItemBar>();
    // With a premium troop, row 0 is its own and the decrement moves the others up: row 1 shows
    // m_Items[TROOPS][0]. On the buildings tab the condition stops early and index stays
    // untouched.
    if (m_Tab == TROOPS && m_PremiumTroop && index-- == 0)
        item->Init(*m_PremiumTroop);
    else
        item->Init(*m_Items[m_Tab][size_t(index)]);
}

void UI_RealSeasonalShop::FillPackages(SceneObject& row, int index)
{
    const auto& packages = RealSeasonalShopDataManager::Instance()->m_PackageShopData;
    auto cards = row.GetAllInChildren<UI_RealSeasonalPackage_ItemBar>(true);
    for (size_t i = 0; i < cards.size(); ++i) {
        // With two cards a row, row 1 takes packages 2 and 3. Of five packages the last row shows
        // one and hides its second card.
        size_t package = size_t(index) * cards.size() + i;
        cards[i]->Object().SetActive(package < packages.size());
        if (package < packages.size())
            cards[i]->Init(packages[package]);
    }
}

// ---- Tabs

void UI_RealSeasonalShop::OnTabPressed(int tab)
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    ShowTab(tab);
}

void UI_RealSeasonalShop::ShowTab(int tab)
{
    // Set before the lists are shown, because FillItem reads it.
    m_Tab = tab;
    constexpr float High = 106, Low = 92;
    for (int i = 0; i < int(m_Tabs.size()); ++i)
        m_Tabs[size_t(i)]->ShowAsTab(i == tab, Colour(), i == tab ? High : Low);
    m_List->Object().SetActive(tab != PACKAGES);
    m_PackageList->Object().SetActive(tab == PACKAGES);
    // Rounds up, so five packages get three rows. The 2 has to match the cards in the row's
    // template, which FillPackages counts for itself. The troop list has one more row when there
    // is a premium troop.
    if (tab == PACKAGES)
        m_PackageList->Show(int(RealSeasonalShopDataManager::Instance()->m_PackageShopData.size() + 1) / 2,
            To<&UI_RealSeasonalShop::FillPackages>(this));
    else
        m_List->Show(
            int(m_Items[tab].size()) + (tab == TROOPS && m_PremiumTroop), To<&UI_RealSeasonalShop::FillItem>(this));
}

// ---- Changes while it is open

void UI_RealSeasonalShop::Refresh()
{
    auto shop = RealSeasonalShopDataManager::Instance();
    auto player = UserAccountManager::Instance();
    auto themes = RealSeasonalShopDataManager::GetSeasonTheme(Global_GameSettings::Instance()->m_CurrentSeason);
    m_FestiveAmountText->SetText(shop->GetSeasonThemeItemOwned(themes[0]));
    m_JoyfulAmountText->SetText(shop->GetSeasonThemeItemOwned(themes[1]));
    // Counts from the number on display to the new balance, for instance from 120 down to 90 after
    // spending 30.
    Tween::Value(
        float(m_ShownMoney), float(player->GetSeasonalCurrency()), 0.3f, To<&UI_RealSeasonalShop::ShowMoney>(this));
    m_GemDisplayText->SetText(player->GetGems());
    // Only these rows show what the player can afford; package cards don't depend on the balance.
    m_List->Refresh();
}

void UI_RealSeasonalShop::ShowMoney(float amount)
{
    // Rounded rather than cut, so a float just below the target still shows the whole number. It
    // is kept as the start of the next count.
    m_ShownMoney = int(std::lround(amount));
    m_SeasonalCurrencyDisplayText->SetText(m_ShownMoney);
}

// For a new troop, which is shown on the island.
void UI_RealSeasonalShop::MakeRoom()
{
    if (!IsDestroyed()) // one troop may change the mode twice
        UI_Panel::Instance()->OnCloseBtnClicked();
}
