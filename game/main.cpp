#include "engine/Program.h"
#include "engine/platform/Services.h"
#include "game/shop/UI_Advert.h"
#include "game/shop/UI_PurchaseSheet.h"

int main(int argc, char** argv)
{
    // The policy would cover the island.
    auto acceptPolicy = [] { Services::The().preferences.SetInt("privacy_policy_read", 1); };
    return RunProgram(argc, argv,
        { .prepareNewPlayer = acceptPolicy,
            .openStoreSheet = &UI_PurchaseSheet::Open,
            .openAdvert = &UI_Advert::Open });
}
