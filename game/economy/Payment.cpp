#include "game/economy/Payment.h"
#include "game/core/GlobalEvents.h"
#include "game/player/UserAccountManager.h"
#include "game/ui/PlayerUIManager.h"

bool Payment::CanPayKoins(const ZimzimNumber& price)
{
    if (price <= UserAccountManager::Instance()->GetKoins())
        return true;
    PlayerUIManager::Refuse("POPUP_ERRORMSG_NOTENOUGHKOINS");
    return false;
}

bool Payment::PayKoins(const ZimzimNumber& price)
{
    if (!CanPayKoins(price))
        return false;
    auto account = UserAccountManager::Instance();
    account->SetKoins(account->GetKoins() - price);
    return true;
}

bool Payment::PayGems(int price)
{
    auto account = UserAccountManager::Instance();
    if (account->GetGems() < price) {
        GlobalEvents::SendNotEnoughtGems();
        return false;
    }
    account->DecrementGems(price);
    return true;
}
