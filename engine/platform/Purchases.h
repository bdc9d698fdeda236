#pragma once
#include "engine/platform/Service.h"
#include <map>

struct StoreProduct {
    std::string id;
    std::string price; // as the player reads it
    std::string currency; // ISO code
};

struct Purchase {
    std::string number; // the store's own, for Finish
    std::string productId;
    std::string receipt;
};

// Real money. A purchase belongs to the player once it is finished; until then the store brings it again at each start.
// Stand-in: a shop that takes no money.
class Purchases : public Service {
public:
    using Service::Service;

    Reply<std::vector<StoreProduct>> Open(const std::vector<std::string>& productIds);
    // Covers the game. Absent: the player changed his mind.
    Reply<Purchase> Buy(const std::string& productId);
    void Finish(const std::string& number) { m_Unfinished.erase(number); }
    std::vector<Purchase> Unfinished() const;

private:
    std::map<std::string, Purchase> m_Unfinished;
};
