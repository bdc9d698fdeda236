#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/FacilitiesManager.h"
#include "game/economy/HQ_RuntimeData.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "tests/GameTest.h"

namespace {

// Taps three times a second for ten minutes and buys whatever he can, dear things first.
TEST_F(GameTest, ANewPlayerFindsSomethingToBuyAtLeastEveryHalfMinute)
{
    auto account = UserAccountManager::Instance();
    auto hq = HQ_RuntimeData::Instance();
    auto facilities = FacilitiesManager::Instance();
    const auto& kinds = Global_GameSettings::Instance()->m_FacilitiesData;
    double last = 0, longest = 0;
    for (int second = 0; second < 600; ++second) {
        for (int tap = 0; tap < 3; ++tap) {
            Input::Tap({ float(Screen::Width()) * 0.5f, float(Screen::Height()) * 0.6f });
            for (int frame = 0; frame < 3; ++frame)
                Frame(1 / 9.0);
        }
        bool hasBought = false;
        for (int i = int(kinds.size()) - 1; i >= 0; --i) {
            int level = account->m_UserData.m_AllFacilityData[size_t(i)].m_FacilityLevel;
            if ((level > 0 || account->GetHQLevel() >= kinds[size_t(i)]->hqUnlockLevel)
                && kinds[size_t(i)]->GetUpgradeCost(level, 1) <= account->GetKoins())
                hasBought |= facilities->UpgradeFacility(i, 1);
        }
        int before = account->GetHQLevel();
        if (hq->CanAffordNextUpgrade(false))
            hq->UpgradeHQ(false);
        hasBought |= account->GetHQLevel() > before;
        if (hasBought) {
            longest = std::max(longest, second - last);
            last = second;
        }
    }
    EXPECT_LE(longest, 30);
    EXPECT_GE(account->GetHQLevel(), 35);
}

}
