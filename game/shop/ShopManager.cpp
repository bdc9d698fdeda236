/*
 * Sells the catalogue through the platform's store and hands out what was bought. InitProducts
 * opens the store, takes over its prices and, once the island is ready, works off purchases left
 * unfinished. BuyProductID sends one order at a time and OnAnswered takes the reply. New and
 * unfinished purchases both go through ProcessPurchase, which grants the goods, notes the purchase
 * number, saves, and lets FinishOnceStored tell the store. If the game stops in between, the noted
 * number decides whether the next run still has to pay out.
 */
#include "game/shop/ShopManager.h"
#include "engine/base/Strings.h"
#include "engine/platform/Services.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/GlobalEvents/Shop.h"
#include "game/core/PrefabDataManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/Connection.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/shop/ShopProductsDataManager.h"
#include "game/shop/UI_SeasonalShop.h"
#include "game/troops/TroopDataManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/RewardBurst.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Popup.h"

COMPONENT(ShopManager);

namespace {

void ShowStoreError(std::string_view messageId)
{
    using Texts = Global_Localisation;
    UI_Popup::Ask({ .title = Texts::GetText("POPUP_ERROR_TITLE"), .message = Texts::GetText(messageId) });
}

void CelebrateGems(int amount)
{
    constexpr int Fewest = 5, GemsForAnother = 32;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISpawnFacility);
    // Whole-number division: 100 gems give 100 / 32 = 3 and 5 more, so 8 pieces; below 32 gems it
    // stays at 5.
    ShowRewardBurst(PrefabDataManager::Instance()->m_FXGemBought, amount / GemsForAnother + Fewest);
}

bool HasPaidOut(const std::string& number)
{
    return Contains(PlayerPreferenceInterface::Instance()->GetPaidPurchases(), number);
}

}

void ShopManager::OnEnable()
{
    Singleton::OnEnable();
    Listen<&ShopManager::HandleIslandReady>(GlobalEvents::OnLoadSceneDataComplete);
}

// ---- Start

void ShopManager::OnStart()
{
    Start(InitProducts());
}

Routine ShopManager::InitProducts()
{
    ShopProductsDataManager::InitData();
    std::vector<StoreProduct> products;
    for (const auto& category : ShopProductsDataManager::m_ShopCategoryList)
        for (const auto& product : category.m_Products)
            products.push_back({ .id = product.m_ProductID, .price = product.m_Price });

    constexpr double Pause = 10;
    auto answer = co_await Services::The().purchases.Open(products);
    // Asks again every ten seconds for as long as the store gives no answer. Until then
    // m_ShopInitialised is false and BuyProductID shows an error instead of ordering.
    while (!answer) {
        co_await Seconds(Pause);
        answer = co_await Services::The().purchases.Open(products);
    }
    m_ReturnedProducts = answer.value;
    // The store's price replaces that of the table. A product that the store didn't return keeps
    // its old price, but BuyProductID refuses it.
    for (auto& category : ShopProductsDataManager::m_ShopCategoryList)
        for (auto& product : category.m_Products)
            if (auto sold = std::ranges::find(m_ReturnedProducts, product.m_ProductID, &StoreProduct::id);
                sold != m_ReturnedProducts.end())
                product.m_Price = sold->price;
    m_ShopInitialised = true;
    GlobalEvents::SendShopDataLoaded();

    // What earlier runs left unfinished. Before the player's record is there it would go to nobody.
    co_await Until([this] { return m_IsIslandReady; });
    auto unfinished = Services::The().purchases.Unfinished();
    for (const Purchase& purchase : unfinished)
        ProcessPurchase(purchase);
}

// ---- Buying

void ShopManager::BuyProductID(const std::string& productId)
{
    if (!m_ShopInitialised)
        return ShowStoreError("POPUP_ERROR_STORE_NA");
    if (std::ranges::count(m_ReturnedProducts, productId, &StoreProduct::id) == 0)
        return ShowStoreError("POPUP_ERROR_PRODUCT_UNAVAILABLE");
    // Tests and sets in one step, so a second press during an order is dropped. It stands after
    // the refusals above, which would otherwise leave the flag set with no answer to clear it.
    if (std::exchange(m_IsBuying, true))
        return;
    Purchases& store = Services::The().purchases;
    store.Buy(productId).Then(To<&ShopManager::OnAnswered>(this, productId));
    if (!store.Offered()) // else its sheet lies over the game
        m_Loading = UI_Panel::Instance()->ShowLoadingScreen(false);
}

void ShopManager::OnAnswered(const Answer<Purchase>& answer, std::string productId)
{
    // Cleared before the outcome is looked at, so that the player can buy again after a sale, a
    // refusal or a change of mind.
    m_IsBuying = false;
    UI_Panel::Instance()->HideLoadingScreen(m_Loading);
    if (answer)
        return ProcessPurchase(answer.value);
    if (answer.outcome == Outcome::Absent)
        return; // he changed his mind
    Log::Warning("[ShopManager] The store didn't sell {}", productId);
    LogPurchase(productId, nullptr);
    ShowStoreError("POPUP_ERROR_PURCHASEFAIL");
}

// ---- What was bought

void ShopManager::ProcessPurchase(const Purchase& purchase)
{
    if (!HasPaidOut(purchase.number)) {
        // Logged before the grant, so that a purchase which can't be granted leaves a trace too.
        LogPurchase(purchase.productId, &purchase);
        auto product = ShopProductsDataManager::GetShopProductData(purchase.productId);
        if (!product || !Grant(*product)) { // the store keeps it for a version that knows it
            Log::Warning("[ShopManager] Nobody knows what {} brings", purchase.productId);
            return ShowStoreError("POPUP_ERROR_PRODUCT_UNRECOGNISED");
        }
        // What it brought and its number reach the disk together, or neither does.
        auto saved = PlayerPreferenceInterface::Instance();
        saved->SetPaidPurchases(saved->GetPaidPurchases() + purchase.number + " ");
        UserAccountManager::Instance()->SaveLocally();
    }
    // Also reached by a purchase whose number was already noted: an earlier run may have paid it
    // out and ended before the store was told.
    Start(FinishOnceStored(purchase.number, Services::The().preferences.Commit()));
}

// False means that nothing was given; ProcessPurchase then neither notes the number nor finishes
// the purchase.
bool ShopManager::Grant(const ShopProductData& product)
{
    if (product.m_RewardType == RewardTypeEnum::TROOPS)
        return TroopDataManager::Instance()->GetRewardTroop(product.m_TechnicalName, product.m_Amount, false);
    if (product.m_RewardType != RewardTypeEnum::GEMS)
        return false;
    UserAccountManager::Instance()->IncrementGems(product.m_Amount);
    // Compared in capitals, so the spelling of the id in the table may vary in case. The flag is
    // stored and the offer leaves the seasonal shop at once.
    if (ToUpper(product.m_ProductID) == "STARTERGEMPACKAGE1") {
        PlayerPreferenceInterface::Instance()->SetStarterPackPurchased();
        PlayerUIManager::Instance()->m_SeasonalShop->RemoveStarterPack();
    }
    CelebrateGems(product.m_Amount);
    return true;
}

// Takes the number by value, because the routine goes on after the caller's purchase may be gone.
// Finishing before the commit is stored could lose the goods: the store would have forgotten the
// purchase and the disk never known it.
Routine ShopManager::FinishOnceStored(std::string number, int commit)
{
    co_await Until([commit] { return Services::The().preferences.HasStored(commit); });
    Services::The().purchases.Finish(number);
}

void ShopManager::LogPurchase(const std::string& productId, const Purchase* purchase)
{
    auto connection = Connection::Instance();
    const std::string& user = UserAccountManager::Instance()->GetUID();
    // Two logs within second 1000 get the times 1000 and 1001, so that they stay apart.
    m_LastLogTime = std::max(int64_t(Time::Unix()), m_LastLogTime + 1); // a second names only one
    if (!purchase)
        return connection->SavePurchaseLog(user, productId + "###Unknown", m_LastLogTime, false);
    auto sold = std::ranges::find(m_ReturnedProducts, productId, &StoreProduct::id);
    // Stays empty if the store didn't list the product, as can happen with a purchase from an
    // earlier run.
    std::string price = sold == m_ReturnedProducts.end() ? "" : sold->currency + sold->price;
    std::string text = fmt::format("{}##{}##{}##{}", user, productId, price, purchase->receipt);
    connection->SavePurchaseLog(user, text, m_LastLogTime, true);
    connection->SaveSuccessfulPurchaseLogByUdid(Services::The().device.Id(), text, m_LastLogTime);
}
