#include "game/economy/Payment.h"
#include "game/core/GlobalEvents/Gems.h"
#include "game/core/ZimzimNumber.h"
#include "game/player/UserAccountManager.h"
#include "game/ui/PlayerUIManager.h"

bool Payment::CanPayKoins(const ZimzimNumber& price)
{
    bool canPay = price <= UserAccountManager::Instance()->GetKoins();
    if (!canPay)
        PlayerUIManager::Refuse("POPUP_ERRORMSG_NOTENOUGHKOINS");
    return canPay;
}

bool Payment::CanPayGems(int price)
{
    bool canPay = price <= UserAccountManager::Instance()->GetGems();
    if (!canPay)
        GlobalEvents::SendNotEnoughtGems();
    return canPay;
}

bool Payment::CanPaySparks(int price)
{
    return price <= UserAccountManager::Instance()->GetAvailablePrestigeCurrency();
}

bool Payment::CanPaySeasonalCurrency(int price)
{
    return price <= UserAccountManager::Instance()->GetSeasonalCurrency();
}

bool Payment::PayKoins(const ZimzimNumber& price)
{
    bool canPay = CanPayKoins(price);
    if (canPay)
        PayKoinsThatAreLeft(price);
    return canPay;
}

bool Payment::PayGems(int price)
{
    bool canPay = CanPayGems(price);
    if (canPay)
        UserAccountManager::Instance()->DecrementGems(price);
    return canPay;
}

bool Payment::PaySparks(int price)
{
    bool canPay = CanPaySparks(price);
    if (canPay)
        UserAccountManager::Instance()->DecrementPrestigeCurrency(price);
    return canPay;
}

bool Payment::PaySeasonalCurrency(int price)
{
    bool canPay = CanPaySeasonalCurrency(price);
    if (canPay)
        UserAccountManager::Instance()->DecrementSeasonalCurrency(price);
    return canPay;
}

void Payment::PayKoinsThatAreLeft(const ZimzimNumber& price)
{
    auto account = UserAccountManager::Instance();
    ZimzimNumber koins = account->GetKoins();
    account->SetKoins(price > koins ? ZimzimNumber(0) : koins - price);
}
