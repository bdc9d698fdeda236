#include "game/core/Global_GameSettings.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "tests/GameTest.h"

namespace {

TEST_F(GameTest, TheStatisticsTellThePlayersStory)
{
    struct Case {
        std::vector<std::string> houses;
        const char* town;
    };
    const std::string Smol = "BUILD_SMOL_BARRACKS_ALL_01_1STAR", Plem = "BUILD_PLEM_BARRACKS_ALL_01_1STAR";
    auto account = [] { return UserAccountManager::Instance(); };
    account()->IncrementPrestigeCurrency(20);
    for (const auto& [houses, town] :
        { Case { {}, "Harmony" }, Case { { Smol, Plem }, "Harmony" }, Case { { Smol, Plem, Plem }, "Plemtopia" } }) {
        SCOPED_TRACE(town);
        auto& owned = account()->m_UserData.m_AllBuildingData;
        owned = {};
        for (const auto& house : houses) {
            account()->AddOwnedBuilding(house);
            BuildingCreatedData placed { .m_Placed = true, .m_TechName = house };
            account()->AddPlacedBuilding(std::make_shared<BuildingCreatedData>(placed));
        }
        Quit();
        StartGame();
        Tap("TopBar/Bar/Name");
        EXPECT_EQ(TextOf("Player/Town"), std::string("Town Type : ") + town);
        EXPECT_EQ(TextOf("Figures/Buildings/Value"), std::to_string(houses.size()));
        EXPECT_EQ(TextOf("Figures/Storage/Value"), "2H 0M");
        EXPECT_EQ(TextOf("Figures/SparkBoost/Value"),
            fmt::format("{}%", 20 / Global_GameSettings::Instance()->m_PrestigeCurrencyKoinBoost));
        PressBackKey();
        EXPECT_EQ(OpenScreens(), "");
    }
}

}
