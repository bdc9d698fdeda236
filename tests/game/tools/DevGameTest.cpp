#include "engine/render/Camera.h"
#include "engine/ui/Input.h"
#include "engine/ui/InputField.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/Global_TransitionManager.h"
#include "game/player/Connection.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/progression/AchievementsDataManager.h"
#include "game/tools/DebugShowMeTheMoneyBtn.h"
#include "game/tools/Global_HexNavigationManager.h"
#include "game/troops/RareSpawnScript.h"
#include "game/troops/TroopDataManager.h"
#include "game/world/Global_LevelFileManager.h"
#include "game/world/MapManager.h"
#include "tests/GameTest.h"

namespace {

class DevGameTest : public GameTest {
protected:
    void SetUp() override
    {
        m_FirstScene = "DevGame";
        StartGame();
        SetWindow(1600, 900);
        Step(1); // the loading screen goes
    }
    static int Gems() { return UserAccountManager::Instance()->GetGems(); }
};

TEST_F(DevGameTest, ACheatPaysOnceAPressAlsoAfterARestart)
{
    int gems = Gems();
    Tap("Buttons/Give");
    EXPECT_EQ(Gems(), gems + 1000);
    EXPECT_GT(UserAccountManager::Instance()->GetKoins(), 1'000'000);
    Tap("Bar/Open");
    EXPECT_FALSE(IsShown("Buttons/Give"));
    Tap("Bar/Open");
    Tap("Buttons/Give");
    EXPECT_EQ(Gems(), gems + 2000);

    Global_TransitionManager::Instance()->LoadLoadingScene();
    Step(3);
    Tap("Buttons/Give");
    EXPECT_EQ(Gems(), gems + 3000);
    Tap("Buttons/Take");
    EXPECT_EQ(Gems(), 0);
    EXPECT_LT(UserAccountManager::Instance()->GetKoins(), 100);
}

TEST_F(DevGameTest, CheatsDoNothingForAPlayer)
{
    Connection::Instance()->env = eHost::PRODUCTION;
    int gems = Gems(), buildings = UserAccountManager::Instance()->GetTotalBuildingBought();
    for (const char* cheat : { "Give", "Take", "Negative", "AddNegative", "Barracks", "Pirate", "Complete" })
        Tap(std::string("Buttons/") + cheat);
    EXPECT_EQ(Gems(), gems);
    EXPECT_EQ(UserAccountManager::Instance()->GetTotalBuildingBought(), buildings);
    EXPECT_TRUE(m_Engine->m_World.FindAll<RareSpawnScript>().empty());
    Quit();

    m_FirstScene = "LoadingScreen";
    StartGame();
    EXPECT_EQ(Connection::Instance()->env, eHost::PRODUCTION);
    EXPECT_TRUE(m_Engine->m_World.FindAll<DebugShowMeTheMoneyBtn>(true).empty());
}

TEST_F(DevGameTest, ACopyOfAPlayedIslandCanBeTriedOut)
{
    Quit();
    std::filesystem::remove_all(m_Folder);
    m_FirstScene = "LoadingScreen";
    StartGame();
    UserAccountManager::Instance()->SetHQLevel(40);
    Quit();
    m_FirstScene = "DevGame";
    StartGame();
    EXPECT_EQ(UserAccountManager::Instance()->GetHQLevel(), 40);
}

TEST_F(DevGameTest, ProgressCanBeMadeAndUnmade)
{
    auto achievements = AchievementsDataManager::Instance();
    EXPECT_FALSE(achievements->ShouldActivateAllTimeNotification());
    Tap("Buttons/Complete");
    EXPECT_TRUE(achievements->ShouldActivateAllTimeNotification());
    EXPECT_TRUE(achievements->CollectAchievement("TAP_MANUAL"));
    Tap("Buttons/Complete");
    Tap("Buttons/Reset");
    GlobalEvents::SendAchievementProgressEvent("TAP_MANUAL", 1);
    for (const auto& [id, saved] : UserAccountManager::Instance()->m_UserData.m_AllAchievementsData)
        EXPECT_EQ(saved.m_AchievementCategoryLevel + saved.m_AchievementProgress, id == "TAP_MANUAL") << id;

    Tap("Buttons/Barracks");
    EXPECT_EQ(UserAccountManager::Instance()->m_UserData.m_AllBuildingData.m_AllCreatedBuildingData.size(), 1u);
    Tap("Buttons/Pirate");
    EXPECT_EQ(m_Engine->m_World.FindAll<RareSpawnScript>().size(), 1u);
    Tap("Buttons/Negative");
    EXPECT_THAT(m_Log.TakeErrors(), testing::Not(testing::IsEmpty()));
    Tap("Buttons/AddNegative");
    EXPECT_THAT(m_Log.TakeErrors(), testing::Not(testing::IsEmpty()));
}

TEST_F(DevGameTest, AnIslandThatWasWrittenIsTheSameWhenReadAgain)
{
    auto map = MapManager::Instance()->GetMapData();
    Tap("Buttons/Roads");
    EXPECT_FALSE(map->m_MapTiles.front()->m_TileObject->IsShown());
    EXPECT_TRUE(map->m_RoadTiles.front()->m_TileObject->IsShown());
    map->m_MapTiles.back()->SetIsInitialDeployable(true);

    TroopDataManager::Instance()->GetRewardTroop("TROOP_SMOL_01_1STAR", 1, false);
    Step(1.5);
    TextAsset written;
    written.m_Text = Global_HexNavigationManager::Instance()->GetLevelDataAsText();
    EXPECT_THAT(written.m_Text, testing::HasSubstr("\nBLD TROOP_SMOL_01_1STAR ("));
    Global_LevelFileManager::Tiles tiles;
    Global_LevelFileManager::ReadTileDataFromTextAsset(written, tiles);
    ASSERT_EQ(tiles.size(), map->m_MapTiles.size());
    for (size_t i = 0; i < tiles.size(); ++i) {
        const auto &read = *tiles[i], &tile = *map->m_MapTiles[i];
        EXPECT_EQ(std::tie(read.m_TileTypeName, read.m_GlobalPosition, read.m_TileStatus, read.m_TileID),
            std::tie(tile.m_TileTypeName, tile.m_GlobalPosition, tile.m_TileStatus, tile.m_TileID));
        EXPECT_NEAR(std::abs(glm::dot(read.m_Rotation, tile.m_Rotation)), 1, 1e-5f);
    }
}

TEST_F(DevGameTest, ATileThatIsPressedCanBeRaisedToAnyRealHeight)
{
    Tap("Buttons/Select");
    const auto& tiles = MapManager::Instance()->GetMapData()->m_MapTiles;
    auto tile = tiles.at(60)->m_TileObject;
    Vector3 home = tile->Position();
    Tap(Vector2(Camera::Main()->WorldToScreen(home)));
    ASSERT_TRUE(IsShown("Panels/Tile"));
    EXPECT_EQ(TextOf("Tile/Name"), tile->Name());
    std::pair<const char*, float> typed[] = { { "abc", home.y }, { "inf", home.y }, { "nan", home.y }, { "", home.y },
        { "2 m", home.y }, { "2.5", 2.5f }, { "-1", -1 } };
    for (auto [text, height] : typed) {
        Find<InputField>("Tile/Height")->SetText(text);
        Input::PressKey(Input::EnterKey);
        Step(0.1);
        Input::ReleaseKey(Input::EnterKey);
        EXPECT_EQ(tile->Position(), Vector3(home.x, height, home.z)) << text;
    }
    Tap("Tile/Deployable/Box");
    EXPECT_TRUE(tiles[60]->GetIsInitialDeployable());
    Tap("Tile/Deployable/Box");
    EXPECT_FALSE(tiles[60]->GetIsInitialDeployable());
    EXPECT_TRUE(tile->Find("Ground"));
}

}
