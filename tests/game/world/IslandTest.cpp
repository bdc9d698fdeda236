#include "game/core/GlobalEvents/Island.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/player/UserData.h"
#include "game/presentation/Scene_ShaderControlManager.h"
#include "game/world/BuildingPlacementSettings.h"
#include "game/world/Building_DataScript.h"
#include "game/world/Global_TilePoolManager.h"
#include "game/world/MapManager.h"
#include "game/world/PrebakedHexData.h"
#include "game/world/Tile_DataScript.h"
#include "tests/GameTest.h"
#include "tests/engine/EngineTest.h"

namespace {

class IslandTest : public EngineTest {
protected:
    IslandTest()
    {
        for (const char* tile : { "GrassA", "SandA", "HoleA" })
            Write(fmt::format("Tiles/{}.scene", tile),
                fmt::format("{} {{ + Tile_DataScript {{ m_IsBuildable: {} }} + Tile_InteractionScript {{ }} }}", tile,
                    tile[0] == 'G'));
        Write("Level.txt",
            "BLD SMOL 1 2\r\n"
            "SandA (0, 0.5, 0) (0, 0, 0, 1) 2\r\n" // a road
            "SandA 0.8509035 0.5 0 0 0 0 1 2 17\n\n" // its neighbour
            "SandA 1.701807 0.5 0 0 0 0 1 2 x\n" // the next ring
            "HoleA -0.8509035 0.5 0 0 0 0 1 8\n"
            "GrassA 0.4254518 0.5 0.736904 0 0 0 1 0\n"
            "GrassA -0.4254518 0.5 0.736904 0 0 0 1 0\n");
    }
    static std::string Managers(bool mapFirst = false)
    {
        std::string map = "Map { + MapManager { m_MapTextAsset: \"Level\" } } ";
        std::string pool = "Pool { + PrefabDataManager { m_TilePrefabs: [ \"Tiles/GrassA\" \"Tiles/SandA\" "
                           "\"Tiles/HoleA\" ] } + Global_TilePoolManager { m_NumberOfGrassTiles: 1 } } ";
        return "Test { " + (mapFirst ? map + pool : pool + map) + "}";
    }
    static void PlayerDataArrives()
    {
        UserData player;
        GlobalEvents::SendPlayerDataLoaded(player);
    }
    void BuildIsland()
    {
        LoadScene(Managers());
        Step();
        PlayerDataArrives();
    }
    static TileDataRuntime& Tile(size_t index) { return *MapManager::Instance()->GetMapData()->m_MapTiles.at(index); }
};

TEST_F(IslandTest, IsBuiltOnceInWhateverOrderItsDataArrive)
{
    int built = 0;
    Callback<> count(std::function<void()>([&] { ++built; }));
    GlobalEvents::OnLoadSceneDataComplete.Add(count);

    LoadScene(Managers()); // the pools are filled in the first frame with updates
    PlayerDataArrives();
    EXPECT_EQ(built, 0);
    Step();
    EXPECT_EQ(built, 1);
    PlayerDataArrives();
    EXPECT_EQ(built, 1);

    LoadScene(Managers(true));
    Step();
    EXPECT_EQ(built, 1);
    PlayerDataArrives();
    EXPECT_EQ(built, 2);

    // The manager wakes when all is there.
    MapManager::Instance()->Object().Destroy();
    Step();
    auto& root = m_World->FindScene("Test")->Root();
    root.AddChild("Late")->Add<MapManager>(
        [](MapManager& map) { map.m_MapTextAsset = Assets::Load<TextAsset>("Level"); });
    PlayerDataArrives();
    EXPECT_EQ(built, 3);
    GlobalEvents::OnLoadSceneDataComplete.Remove(count);
}

TEST_F(IslandTest, LinesOfTheLevelBecomeTilesAndNeighbouringRoadsAreLinked)
{
    BuildIsland();
    auto* map = MapManager::Instance()->GetMapData();
    ASSERT_EQ(map->m_MapTiles.size(), 6u);
    EXPECT_EQ(Tile(0).m_GlobalPosition, Vector3(0, 0.5f, 0));
    EXPECT_EQ(Tile(0).m_Rotation, glm::identity<Quaternion>());
    EXPECT_TRUE(Tile(0).GetIsNotBuildable());
    EXPECT_EQ(Tile(0).m_TileID, 0);
    EXPECT_EQ(Tile(1).m_TileID, 17);
    EXPECT_EQ(Tile(2).m_TileID, 2);
    EXPECT_EQ(Tile(0).m_TileObject->Position(), Vector3(0, 0.5f, 0));

    EXPECT_EQ(map->m_RoadTiles.size(), 3u); // neither the hole nor the meadow
    EXPECT_EQ(Tile(0).GetAdjacentTileRuntimes(), std::vector<Ref<TileDataRuntime>> { &Tile(1) });
    EXPECT_EQ(Tile(1).GetNumberOfAdjacentTiles(), 2);
    EXPECT_EQ(Tile(0).GetNearbyMapTilesInclusive(2).size(), 3u);
    EXPECT_EQ(Tile(0).GetRandomAdjacentTileRuntimeExcept(&Tile(1)), nullptr);
}

TEST_F(IslandTest, ABrokenLineCostsOnlyItsTile)
{
    Write("Level.txt", "SandA 0 0\nSandA a 0 0 0 0 0 1 2\nStone 0 0 0 0 0 0 1 0\nGrassA 0 0 0 0 0 0 1 0\n");
    BuildIsland();
    EXPECT_EQ(MapManager::Instance()->GetMapData()->m_MapTiles.size(), 2u);
    EXPECT_EQ(MapManager::Instance()->GetRandomRoadTile(), nullptr);
    EXPECT_EQ(Global_TilePoolManager::Instance()->GetBuildableTileCount(), 1);
    EXPECT_EQ(TakeErrors().size(), 3u);
}

TEST_F(IslandTest, ABuildingStandsOnAllItsTilesOrOnNone)
{
    BuildIsland();
    auto pool = Global_TilePoolManager::Instance();
    auto house = m_World->FindScene("Test")->Root().AddChild("House");
    auto data = house->Add<Building_DataScript>();
    auto footprint = house->Add<BuildingPlacementSettings>();
    footprint->m_ActualPositions = { Vector3(0), Vector3(0.8509035f, 0, 0) };
    house->SetPosition(Tile(5).m_GlobalPosition); // the second offset meets the other meadow
    EXPECT_TRUE(pool->ParentBuildingToTiles(house));
    EXPECT_TRUE(pool->ParentBuildingToTiles(house)); // its own tiles are free for it
    EXPECT_EQ(pool->GetBuildableTileCount(), 0);
    EXPECT_EQ(pool->FindPlaceFor(*house, { 0, 0, 0 }).tile, nullptr);

    house->SetRotation(Math::Euler(0, 60, 0)); // over the edge
    EXPECT_FALSE(pool->ParentBuildingToTiles(house));
    EXPECT_EQ(data->m_ParentTileRuntimes[0], nullptr);
    auto place = pool->FindPlaceFor(*house, { 1, 9, 1 }); // the nearer meadow, turned so that it reaches the other
    EXPECT_EQ(place.tile, Tile(4).m_TileObject);
    EXPECT_NEAR((place.rotation * Vector3(1, 0, 0)).x, -1, 1e-4f);
}

TEST_F(IslandTest, NoTileOutlivesARestart)
{
    auto tiles = [&] { return m_World->FindAll<Tile_DataScript>(true).size(); };
    BuildIsland();
    size_t once = tiles();
    EXPECT_GT(once, 6u); // one meadow more than the pool held
    BuildIsland();
    Step();
    EXPECT_EQ(tiles(), once);
    LoadScene("Test { }");
    Step();
    EXPECT_EQ(tiles(), 0u);
}

class LevelTest : public GameTest {};

TEST_F(LevelTest, FreeTilesFlickerInEditMode)
{
    auto flickering = [] { return Scene_ShaderControlManager::Instance()->m_SelectedTileShaderControllers.size(); };
    auto* tile = MapManager::Instance()->GetMapData()->m_MapTiles.at(20).get();
    GlobalEvents::SendEnterEditMode();
    EXPECT_EQ(flickering(), 50u);
    tile->SetGroundUnit(tile->m_TileObject); // something stands there now
    GlobalEvents::SendBuildingMoved();
    EXPECT_EQ(flickering(), 49u);
    GlobalEvents::SendExitEditMode();
    EXPECT_EQ(flickering(), 0u);
}

TEST_F(LevelTest, RoadsHangTogetherAndFacilitiesStandOnTheirSites)
{
    auto* map = MapManager::Instance()->GetMapData();
    ASSERT_TRUE(map);
    EXPECT_EQ(Global_TilePoolManager::Instance()->GetBuildableTileCount(), 50);
    for (const auto& tile : map->m_MapTiles) {
        EXPECT_TRUE(tile->m_TileObject) << tile->m_TileTypeName;
        Vector3 flat(tile->m_GlobalPosition.x, 0, tile->m_GlobalPosition.z);
        EXPECT_EQ(PrebakedHexData::GetTileID(flat), tile->m_TileID);
    }
    EXPECT_EQ(map->m_RoadTiles.front()->GetNearbyMapTilesInclusive(99).size(), map->m_RoadTiles.size());

    Ref<SceneObject> facilities = Find("Places/Facilities");
    EXPECT_EQ(facilities->ChildCount(), 25);
    for (int i = 0; i < facilities->ChildCount(); ++i)
        EXPECT_TRUE(std::ranges::any_of(map->m_MapTiles, [&](auto& tile) {
            return tile->m_TileTypeName == "HoleSite"
                && tile->GetDistanceFromPosition(facilities->Child(i)->Position()) < 0.01f;
        })) << i;
}

TEST(PrebakedHexDataTest, TablesAreThoseThatWereAlwaysStored)
{
    const auto& positions = PrebakedHexData::GetTilePositions();
    auto text = [](const Vector3& v) { return fmt::format("{:.7f} {:.7f}", v.x, v.z); };
    const char* first[] = { "0.0000000 0.0000000", "0.4254518 -0.7369040", "-0.4254517 -0.7369040",
        "-0.8509035 0.0000001", "-0.4254517 0.7369041", "0.4254517 0.7369041", "0.8509035 0.0000001" };
    for (size_t i = 0; i < std::size(first); ++i)
        EXPECT_EQ(text(positions[i]), first[i]);
    EXPECT_EQ(text(positions[270]), "4.2545180 -5.8952298");

    EXPECT_EQ(PrebakedHexData::GetLinkStarts().size(), 1512u);
    EXPECT_EQ(PrebakedHexData::GetAllAdjacentIndices(1), (std::vector<int> { 0, 2, 6, 7, 8, 18 }));
    EXPECT_EQ(PrebakedHexData::GetAllAdjacentIndices(217).size(), 3u);
    EXPECT_EQ(PrebakedHexData::GetAllIndicesNear(0, 2).size(), 19u);
    EXPECT_EQ(PrebakedHexData::GetTileID({ 0.85f, 0, 0 }), 6);
    EXPECT_EQ(PrebakedHexData::GetTileID({ 0.5f, 0, 0 }), -1);
    EXPECT_EQ(PrebakedHexData::GetDistrictSides().size(), 552u);
    EXPECT_EQ(
        std::ranges::count(PrebakedHexData::GetDistrictSides(), -1, &PrebakedHexData::DistrictSide::neighbour), 90);

    int type, angle;
    EXPECT_TRUE(PrebakedHexData::GetGateTileData(215, type, angle));
    EXPECT_EQ(std::pair(type, angle), std::pair(2, 240));
    EXPECT_FALSE(PrebakedHexData::GetGateTileData(216, type, angle));
    EXPECT_EQ(std::pair(type, angle), std::pair(-1, 0));
    EXPECT_TRUE(PrebakedHexData::IsGateTile(221) && PrebakedHexData::IsGateTile(267));
    EXPECT_FALSE(
        PrebakedHexData::IsGateTile(220) || PrebakedHexData::IsGateTile(0) || PrebakedHexData::IsGateTile(271));
}

}
