#pragma once
#include "engine/platform/FileStore.h"
#include "engine/platform/Service.h"

struct StoreProduct {
    std::string id;
    std::string price; // as the player reads it: "$0.99"
    std::string currency = "USD"; // ISO code
};

struct Purchase {
    std::string number; // the store's own, for Finish
    std::string productId;
    std::string receipt;
};

// The store. A purchase belongs to the player once it is finished; until then the store brings it again at each start.
// Stand-in: it takes pocket money, none of the player's own. Purse and purchases outlive the program.
class Purchases : public Service {
public:
    Purchases(Requests& requests, FileStore& files);

    // Puts these on sale, and nothing else.
    Reply<std::vector<StoreProduct>> Open(std::vector<StoreProduct> products);
    // Absent: the player changed his mind. Also after a failure he may have bought it: it is then among the unfinished.
    Reply<Purchase> Buy(const std::string& productId);
    void Finish(const std::string& number);
    const std::vector<Purchase>& Unfinished() const { return m_Unfinished; }

    // ---- The store's sheet, on which the player says what he wants. Without one all is sold at once and for nothing.

    std::function<void()> m_OpenSheet;
    const StoreProduct* Offered() const { return m_Offer ? &m_Offer->product : nullptr; }
    int Purse() const; // cents; it fills up from week to week
    bool CanPay() const { return m_Offer && PriceOf(m_Offer->product) <= Purse(); }
    void Accept(); // nothing happens where the purse has too little
    void Decline(); // nor where there is no offer any more

private:
    struct Offer {
        StoreProduct product;
        Reply<Purchase> reply;
    };

    static int PriceOf(const StoreProduct& product); // cents
    Purchase Sell(const std::string& productId);
    void Save();

    FileStore& m_Files;
    std::vector<StoreProduct> m_Products;
    std::vector<Purchase> m_Unfinished; // the oldest first
    std::optional<Offer> m_Offer;
    double m_PurseEmptyAt; // Unix seconds
};
