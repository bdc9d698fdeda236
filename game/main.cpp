#include "engine/Program.h"
#include "engine/platform/Services.h"
#include "game/online/UI_LoginSheet.h"
#include "game/player/PlayerPreference.h"
#include "game/shop/UI_Advert.h"
#include "game/shop/UI_PurchaseSheet.h"
#include "game/ui/StartUpPopups.h"

int main(int argc, char** argv)
{
    // A picture shows the island: behind the tutorial, and without the policy and what else greets a player.
    auto prepare = [] {
        Services::The().preferences.SetInt("privacy_policy_read", 1);
        PlayerPreference::SetTutorialStarted(PlayerPreference::LastStage);
        StartUpPopups::s_AreOff = true;
    };
    return RunProgram(argc, argv,
        { .prepareNewPlayer = prepare,
            .openStoreSheet = &UI_PurchaseSheet::Open,
            .openAdvert = &UI_Advert::Open,
            .openLoginSheet = &UI_LoginSheet::Open });
}
