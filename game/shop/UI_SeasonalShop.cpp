/*
 * Runs the gem shop, whose rail switches between three pages. Troops and buildings are read once
 * from a text table, while packages come from the store's product list and appear only when the
 * device is online and the shop is initialised. All of them are cut into shelves of up to four
 * cards, and FillShelf turns a shelf back into products. A shelf holds only a range of indices, so
 * m_Shelves must always be rebuilt along with the page or the packages it refers to.
 */
#include "game/shop/UI_SeasonalShop.h"
#include "engine/base/Strings.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Services.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/shop/ShopManager.h"
#include "game/shop/ShopProductsDataManager.h"
#include "game/shop/UI_Shelf.h"
#include "game/shop/UI_ShopCard.h"

COMPONENT(UI_SeasonalShop);

namespace {
constexpr size_t CardsOnShelf = 4;
constexpr const char* StarterPack = "starterGemPackage1";
}

Fields UI_SeasonalShop::Bound()
{
    return { FIELD(m_SeasonalShopData), FIELD(m_Rail), FIELD(m_List), FIELD(m_PackagesList), FIELD(m_LoadingText),
        FIELD(m_NoInternet) };
}

void UI_SeasonalShop::OnAwake()
{
    for (auto line : Split(m_SeasonalShopData->m_Text, "\n")) {
        // The carriage return is a separator too, so that it doesn't cling to the price at the end
        // of a line.
        auto cells = Split(line, ",\r"); // the sixth names it, the last one is its price
        auto price = cells.size() < 10 ? std::nullopt : ToInt(cells[9]);
        // A line with fewer than ten cells has no price and stops the test here, before cells[0]
        // is touched. An unknown kind is left out as well.
        if (!price || (cells[0] != "TROOPS" && cells[0] != "BUILDING")) {
            Log::Error("[UI_SeasonalShop] A product is left out: {}", line);
            continue;
        }
        bool isTroop = cells[0] == "TROOPS";
        m_Products[isTroop ? TROOPS : BUILDINGS].push_back({ .m_ProductID = std::string(cells[5]),
            .m_ProductType = isTroop ? RewardTypeEnum::TROOPS : RewardTypeEnum::BUILDINGS,
            .m_Price = *price });
    }
}

void UI_SeasonalShop::OnEnable()
{
    Listen<&UI_SeasonalShop::OnTapGemButton>(m_Rail->Pressed);
    // m_CurrentIndex outlives a disabling, so the shop comes back on the page it was left on.
    ShowPage();
}

// ---- Pages

void UI_SeasonalShop::OnTapGemButton(int index)
{
    // The choice is stored even when the shop isn't running, and OnEnable shows it later. Pressing
    // the current page again does nothing.
    if (std::exchange(m_CurrentIndex, index) == index || !IsRunning())
        return;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    ShowPage();
}

void UI_SeasonalShop::ShowPage()
{
    // Ends the WatchStore of an earlier visit to the packages, which would otherwise go on
    // switching their list on over another page.
    StopRoutines();
    m_Rail->Choose(m_CurrentIndex);
    m_Shelves.clear();
    bool hasPackages = m_CurrentIndex == PACKAGES;
    m_List->Object().SetActive(!hasPackages);
    // Hidden even for the packages page, because WatchStore loads them only when it finds the list
    // hidden.
    m_PackagesList->Object().SetActive(false);
    m_LoadingText->Object().SetActive(false);
    m_NoInternet->SetActive(false);
    if (hasPackages) {
        Start(WatchStore());
        return;
    }
    // m_Products has just two entries, so the packages page must have returned by now.
    AddShelves(m_CurrentIndex == TROOPS ? "ZIM_TUTORIAL_TROOPS_HEADER" : "MENU_INVENTORY_TAB_BUILDINGS", 0,
        m_Products[m_CurrentIndex].size());
    m_List->Show(int(m_Shelves.size()), To<&UI_SeasonalShop::FillShelf>(this), { 0 });
    DealCards(*m_List);
}

// Packages come from the store, which may not be ready yet, and need a network.
Routine UI_SeasonalShop::WatchStore()
{
    constexpr int MostDots = 3;
    // Goes round once a second until StopRoutines ends it, with 0, 1, 2, 3 and again 0 dots.
    for (int dots = 0;; dots = dots == MostDots ? 0 : dots + 1) {
        bool isOnline = Services::The().device.IsOnline(), isReady = ShopManager::Instance()->m_ShopInitialised;
        std::string loading(Global_Localisation::GetText("LOADING_SCREEN_TEXT"));
        for (int i = 0; i < dots; ++i)
            loading += " .";
        m_LoadingText->SetText(loading);
        m_LoadingText->Object().SetActive(isOnline && !isReady);
        m_NoInternet->SetActive(!isOnline);
        // Read before the list is switched, so that loading and dealing happen only as it appears:
        // on the first success, and again when the network returns.
        bool wasShown = m_PackagesList->Object().IsActiveSelf();
        m_PackagesList->Object().SetActive(isOnline && isReady);
        if (isOnline && isReady && !wasShown) {
            LoadPackages();
            DealCards(*m_PackagesList);
        }
        co_await Seconds(1);
    }
}

void UI_SeasonalShop::LoadPackages()
{
    m_Packages.clear();
    m_Shelves.clear();
    std::vector<int> kinds; // the shelves on which they begin
    bool hasStarterPack = PlayerPreferenceInterface::Instance()->GetStarterPackPurchased() > 0;
    for (const auto& category : ShopProductsDataManager::m_ShopCategoryList) {
        if (category.m_CategoryName == ShopCategoryEnum::SEASONAL)
            continue;
        size_t first = m_Packages.size();
        for (const auto& product : category.m_Products)
            if (!hasStarterPack || product.m_ProductID != StarterPack)
                m_Packages.push_back(&product);
        // Noted before the shelves are added. If the first category has six products it fills
        // shelves 0 and 1, and the next one begins on shelf 2.
        kinds.push_back(int(m_Shelves.size()));
        AddShelves(category.m_CategoryName == ShopCategoryEnum::GEMS ? "MENU_GEMSHOP_GEMPACKAGES"
                                                                     : "ZIM_TUTORIAL_TROOPS_HEADER",
            first, m_Packages.size());
    }
    m_PackagesList->Show(int(m_Shelves.size()), To<&UI_SeasonalShop::FillShelf>(this), kinds);
}

void UI_SeasonalShop::RemoveStarterPack()
{
    // A hidden list needs no animation, since the packages are loaded anew when it appears.
    if (!m_PackagesList->Object().IsShown())
        return;
    // A shelf may have no row at the moment, and then there is no card to shrink.
    for (int i = 0; i < int(m_Shelves.size()); ++i)
        if (auto row = m_PackagesList->RowOf(i))
            for (auto& card : row->Get<UI_Shelf>()->m_Cards)
                if (card->IsShown() && card->Get<UI_ShopButton>()->ProductId() == StarterPack)
                    Start(TakeAway(card));
}

Routine UI_SeasonalShop::TakeAway(Ref<SceneObject> card)
{
    constexpr float Shrink = 0.2f;
    co_await Tween::Scale(card, Vector3(0), Shrink);
    // Waits for the card to vanish, because loading fills the rows again. The pack stays away only
    // if its purchase has been recorded by then.
    LoadPackages();
}

// ---- Shelves

// Those in view appear one after the other.
void UI_SeasonalShop::DealCards(const RowList& list)
{
    constexpr float From = 0.9f, Grow = 0.16f, Pause = 0.03f;
    // Counts on across the shelves, so the sixth visible card waits 5 * 0.03 = 0.15 seconds. Each
    // stays at size 0 until its turn, then jumps to 0.9 and grows to full size.
    int dealt = 0;
    for (int shelf = 0; shelf < list.Count(); ++shelf)
        if (auto row = list.RowOf(shelf))
            for (auto& card : row->Get<UI_Shelf>()->m_Cards)
                if (card->IsActiveSelf()) {
                    card->SetLocalScale(Vector3(0));
                    Tween::Pause(Pause * float(dealt++))
                        .Then(Tween::Scale(card, Vector3(From), 0))
                        .Then(Tween::Scale(card, Vector3(1), Grow));
                }
}

void UI_SeasonalShop::AddShelves(std::string_view headingId, size_t first, size_t end)
{
    // The shelves keep a view of this text and not a copy, so it has to outlive them.
    std::string_view heading = Global_Localisation::GetText(headingId);
    // Ten products from index 0 give shelves at 0, 4 and 8 with 4, 4 and 2 cards. Only the first
    // carries the heading, and an empty range adds no shelf.
    for (size_t i = first; i < end; i += CardsOnShelf)
        m_Shelves.push_back({ i == first ? heading : "", i, std::min(end - i, CardsOnShelf) });
}

void UI_SeasonalShop::FillShelf(SceneObject& row, int index)
{
    const Shelf& shelf = m_Shelves[size_t(index)];
    auto board = row.Get<UI_Shelf>();
    board->Show(shelf.heading, shelf.count);
    for (size_t i = 0; i < shelf.count; ++i) {
        SceneObject& card = *board->m_Cards[i];
        card.SetLocalScale(Vector3(1)); // the one that was there may have shrunk
        // The rows of the two lists hold different card components, so the page decides which one
        // to ask for.
        if (m_CurrentIndex == PACKAGES)
            card.Get<UI_ShopButton>()->Initialise(*m_Packages[shelf.first + i]);
        else
            card.Get<UI_SeasonalShopButton>()->Initialise(m_Products[m_CurrentIndex][shelf.first + i]);
    }
}
