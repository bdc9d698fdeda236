#include "engine/Program.h"
#include "engine/platform/Services.h"
#include "game/online/UI_LoginSheet.h"
#include "game/shop/UI_Advert.h"
#include "game/shop/UI_PurchaseSheet.h"

int main(int argc, char** argv)
{
    // A picture shows the game as it is played: without the policy, and behind the tutorial.
    auto prepare = [] {
        Services::The().preferences.SetInt("privacy_policy_read", 1);
        Services::The().preferences.SetInt("start_tutorial", 6);
    };
    return RunProgram(argc, argv,
        { .prepareNewPlayer = prepare,
            .openStoreSheet = &UI_PurchaseSheet::Open,
            .openAdvert = &UI_Advert::Open,
            .openLoginSheet = &UI_LoginSheet::Open });
}
