#pragma once
#include "engine/platform/Purchases.h"
#include "game/core/Singleton.h"

class UI_Loading;
struct ShopProductData;

// The game's way to the store: puts the catalogue on sale, buys for the player, and gives him what he has bought. The
// store keeps each purchase until what it brought is on the disk, so that none is lost and none comes twice.
class ShopManager : public Singleton<ShopManager> {
public:
    void BuyProductID(const std::string& productId); // or a dialog that says why not

    bool m_ShopInitialised = false;
    std::vector<StoreProduct> m_ReturnedProducts; // what the store really sells

private:
    void OnEnable() override;
    void OnStart() override;
    void HandleIslandReady() { m_IsIslandReady = true; }
    Routine InitProducts();
    Routine FinishOnceStored(std::string number, int commit);

    void OnAnswered(const Answer<Purchase>& answer, std::string productId);
    void ProcessPurchase(const Purchase& purchase);
    bool Grant(const ShopProductData& product);
    void LogPurchase(const std::string& productId, const Purchase* purchase); // none: it failed

    Ref<UI_Loading> m_Loading; // while the store is silent
    bool m_IsBuying = false, m_IsIslandReady = false;
    int64_t m_LastLogTime = 0; // Unix seconds
};
