#include "engine/platform/Purchases.h"
#include "engine/base/Strings.h"
#include "engine/scene/Time.h"

namespace {

constexpr const char* StoreFile = "Server/store.dat";
constexpr int SecondsForACent = 7 * 86400 / 100; // a dollar a week
constexpr int FullPurse = 2000; // cents: the largest package

}

Purchases::Purchases(Requests& requests, FileStore& files)
    : Service(requests)
    , m_Files(files)
    , m_PurseEmptyAt(Time::Unix())
{
    auto file = m_Files.Read(StoreFile);
    if (!file)
        Save(); // pocket money counts from the first start on
    for (auto line : Split(file.value, "\n")) {
        auto words = Split(line, "\t");
        if (words.size() == 2 && words[0] == "purse") // not later than now: the clock may once have been wrong
            m_PurseEmptyAt = std::min(std::strtod(words[1].data(), nullptr), m_PurseEmptyAt);
        else if (words.size() == 3 && words[0] == "sold")
            m_Unfinished.push_back({ .number = std::string(words[1]), .productId = std::string(words[2]) });
    }
}

void Purchases::Save()
{
    std::string text = fmt::format("purse\t{:.0f}\n", m_PurseEmptyAt);
    for (const auto& purchase : m_Unfinished)
        text += fmt::format("sold\t{}\t{}\n", purchase.number, purchase.productId);
    m_Files.Replace(StoreFile, std::move(text));
}

// ---- Selling

Reply<std::vector<StoreProduct>> Purchases::Open(std::vector<StoreProduct> products)
{
    m_Products = std::move(products);
    return Respond(m_Products);
}

Reply<Purchase> Purchases::Buy(const std::string& productId)
{
    auto product = std::ranges::find(m_Products, productId, &StoreProduct::id);
    if (product == m_Products.end())
        return Respond(Answer<Purchase> { Outcome::Failed });
    if (m_Conduct == Conduct::Answer && m_OpenSheet) {
        Decline(); // an earlier offer
        auto reply = Reply<Purchase>::Open(m_Requests, { .limit = Requests::Options::NoLimit });
        m_Offer = { *product, reply };
        m_OpenSheet();
        return reply;
    }
    // The answer of a silent store is lost, but not the purchase.
    bool isSold = m_Conduct == Conduct::Answer || m_Conduct == Conduct::StaySilent;
    return Respond(isSold ? Sell(productId) : Purchase());
}

Purchase Purchases::Sell(const std::string& productId)
{
    m_Unfinished.push_back({ .number = NewId(), .productId = productId });
    Save();
    return m_Unfinished.back();
}

void Purchases::Finish(const std::string& number)
{
    if (std::erase_if(m_Unfinished, [&](const Purchase& purchase) { return purchase.number == number; }) > 0)
        Save();
}

// ---- The sheet

int Purchases::PriceOf(const StoreProduct& product)
{
    int cents = 0;
    for (char letter : product.price)
        if (letter >= '0' && letter <= '9')
            cents = cents * 10 + letter - '0';
    return cents;
}

int Purchases::Purse() const
{
    return int(std::clamp((Time::Unix() - m_PurseEmptyAt) / SecondsForACent, 0.0, double(FullPurse)));
}

void Purchases::Accept()
{
    if (!CanPay())
        return;
    auto [product, reply] = *std::exchange(m_Offer, std::nullopt);
    // What came after it was full is lost.
    double sinceFull = Time::Unix() - double(FullPurse) * SecondsForACent;
    m_PurseEmptyAt = std::max(m_PurseEmptyAt, sinceFull) + double(PriceOf(product)) * SecondsForACent;
    reply.Give({ Outcome::Found, Sell(product.id) });
}

void Purchases::Decline()
{
    if (m_Offer)
        std::exchange(m_Offer, std::nullopt)->reply.Give({ Outcome::Absent });
}
