#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/FacilitiesManager.h"
#include "game/economy/HQ_RuntimeData.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/economy/Prestige.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "tests/GameTest.h"

namespace {

class PrestigeTest : public GameTest {
protected:
    static UserAccountManager& Account() { return *UserAccountManager::Instance(); }
    static int SparksAt(int level)
    {
        Account().SetHQLevel(level);
        return Prestige::CalculatePrestigeCurrencyEarned();
    }
};

TEST_F(PrestigeTest, SparksCountTheIntervalsBeyondTheLeastLevel)
{
    auto& bands = Global_GameSettings::Instance()->m_PrestigeLevelIntervalData;
    bands = { { 400, -1, 50 } };
    EXPECT_EQ(SparksAt(399), -1);
    EXPECT_EQ(SparksAt(400), 1);
    EXPECT_EQ(SparksAt(449), 1);
    EXPECT_EQ(SparksAt(450), 2);
    EXPECT_EQ(SparksAt(500), 3);
    bands = { { 400, 500, 25 }, { 500, -1, 50 } };
    EXPECT_EQ(SparksAt(550), 6);
    bands = { { 400, -1, 0 } };
    EXPECT_EQ(SparksAt(550), 1) << "an interval of 0 ends the count";
}

TEST_F(PrestigeTest, TakesWhatKoinsBoughtAndPaysSparks)
{
    Account().SetHQLevel(399);
    GlobalEvents::SendPrestigeEvent();
    EXPECT_EQ(Account().GetHQLevel(), 399);

    Account().SetHQLevel(410);
    int sparks = Prestige::CalculatePrestigeCurrencyEarned();
    Account().SetKoins({ "5", 30 });
    Account().SetGems(7);
    Account().SetFacilityLevel(37, 1);
    FacilitiesManager::Instance()->ActivateFacility(1, false);
    for (const char* name : { "TROOP_SMOL_01_1STAR", "ZIM_TROOP_SMOL_DUBBLOON_01" }) {
        Account().AddOwnedTroop(name);
        Account().AddPlacedTroop(
            std::make_shared<TroopCreatedData>(TroopCreatedData { .m_Placed = true, .m_TechName = name }));
    }
    Account().SetTotalTroopBought(2);
    GlobalEvents::SendPrestigeEvent();

    EXPECT_EQ(Account().GetHQLevel(), 25);
    EXPECT_EQ(Account().GetKoins(), 0);
    EXPECT_EQ(Account().GetGems(), 7);
    EXPECT_EQ(Account().GetAvailablePrestigeCurrency(), sparks);
    EXPECT_EQ(Account().m_UserData.m_AllFacilityData[0].m_FacilityLevel, 0);
    EXPECT_EQ(Account().m_UserData.m_AllFacilityData[1].m_FacilityLevel, 1);
    EXPECT_EQ(Account().GetTotalTroopBought(), 0);
    const auto& troops = Account().m_UserData.m_AllTroopData;
    ASSERT_EQ(troops.m_AllCreatedTroopData.size(), 1u);
    EXPECT_EQ(troops.m_AllCreatedTroopData[0]->m_TechName, "ZIM_TROOP_SMOL_DUBBLOON_01");
    EXPECT_FALSE(troops.m_AllCreatedTroopData[0]->m_Placed);
    EXPECT_EQ(troops.m_AllOwnedTroops.size(), 1u);

    // The taps are at once those of the new level.
    auto hq = HQ_RuntimeData::Instance();
    auto koins = KoinsGenerationManager::Instance();
    EXPECT_EQ(koins->SumOfActiveGenerators(), hq->GetActiveKoinRate(25));
    EXPECT_GE(koins->GetFinalActiveRate(), hq->GetActiveKoinRate(25));
}

TEST_F(PrestigeTest, SparkPricesFollowTheVariationUpToTheLastLevel)
{
    FacilityPrestigeData ability { .m_CostVariationType = SparkCostVariation::VARIATION2 };
    auto price = [&](int level) {
        Account().SetFacilityPrestigeLevel(0, level);
        return ability.GetPrestigeUpgradeCost();
    };
    EXPECT_EQ(price(0), 4);
    EXPECT_EQ(price(1), 9);
    EXPECT_EQ(price(24), 5200);
    Account().m_UserData.m_FacilitiesPrestigeLevel[0] = 25;
    EXPECT_EQ(ability.GetPrestigeUpgradeCost(), -1);
    std::vector<int> second;
    for (int variation = 0; variation < 6; ++variation) {
        ability.m_CostVariationType = SparkCostVariation(variation);
        second.push_back(price(1));
    }
    EXPECT_EQ(second, (std::vector { 7, 9, 12, 14, 17, 24 }));
}

}
