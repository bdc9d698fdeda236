#include "engine/base/Strings.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ModelMotion.h"
#include "game/core/PrefabDataManager.h"
#include "game/presentation/Audio_BuildingData.h"
#include "game/presentation/Audio_UnitData.h"
#include "game/troops/Troop_DataScript.h"
#include "game/world/BuildingPlacementSettings.h"
#include "game/world/Building_HideableSettings.h"
#include "game/world/Building_ShaderController.h"
#include "tests/engine/EngineTest.h"
#include <sstream>

namespace {

// With the game's own models.
class UnitTemplatesTest : public testing::Test {
protected:
    Ref<SceneObject> Make(const char* path)
    {
        auto original = Assets::Load<SceneObject>(path);
        return original ? m_World.SurvivorScene().Root().AddCopy(*original) : nullptr;
    }
    void Frames(int count)
    {
        while (count-- > 0)
            m_World.Frame(1 / 30.0f);
    }
    World m_World;
};

TEST_F(UnitTemplatesTest, ANameIsEnoughToMakeAUnit)
{
    auto house = Make("Buildings/BUILD_SMOL_BARRACKS_ALL_02_3STAR_RED");
    ASSERT_TRUE(house);
    EXPECT_EQ(house->Name(), "BUILD_SMOL_BARRACKS_ALL_02_3STAR_RED");
    EXPECT_EQ(house->Get<BuildingPlacementSettings>()->m_ActualPositions.size(), 3u);
    auto looks = house->Get<Building_ShaderController>();
    ASSERT_FALSE(looks->m_Renderers.empty());
    EXPECT_EQ(looks->m_Renderers[0]->Object().Parent(), house->Find("Body"));
    EXPECT_NEAR(house->Find("Body")->Scale().x, 0.96f, 1e-4); // below a root of scale 100

    EXPECT_EQ(
        Make("Buildings/BUILD_ALL_TREE_ROK_LO_1STAR")->Get<BuildingPlacementSettings>()->m_ActualPositions.size(), 1u);
    EXPECT_TRUE(Make("ZIM_ZIM/Troops/ZIM_TROOP_SMOL_HELICAP_01")->Get<Troop_DataScript>()->m_IsMixedUnit);
    EXPECT_FALSE(Make("Troops/TROOP_ELF_01_1STAR"));
    EXPECT_FALSE(Make("Icons/TROOP_SMOL_01_1STAR"));
}

TEST_F(UnitTemplatesTest, AModelNamesTheTilesThatItsHouseStandsOn)
{
    const Vector3 here { 0 }, beside { 0.8509035f, 0, 0 }, behind { 0.4254518f, 0, 0.736904f };
    const struct {
        std::vector<Vector3> named;
        size_t stands;
        int number = 1;
    } cases[] = {
        { {}, 1 },
        { {}, 3, 3 },
        { {}, 1, 2 }, // which two?
        { { here, beside }, 2 },
        { { here, beside, behind, 2.0f * beside }, 4 },
        { { here, here }, 1 },
        { { here, { 0.5f, 0, 0 } }, 1 }, // between two tiles
        { { here, 3.0f * beside }, 1 },
        { { here, beside, behind, -beside, -behind, behind - beside, beside - behind, 2.0f * beside }, 1 },
    };
    LogWatch log;
    for (const auto& [named, stands, number] : cases) {
        Assets::Clear();
        auto data = Assets::Load<ModelData>("Models/Rok tree");
        data->m_ActualPositions = named;
        data->m_Tiles = number;
        auto tree = Assets::Load<SceneObject>("Buildings/BUILD_ALL_TREE_ROK_LO_1STAR");
        ASSERT_TRUE(tree);
        EXPECT_EQ(tree->Get<BuildingPlacementSettings>()->m_ActualPositions.size(), stands);
        EXPECT_EQ(log.TakeErrors().size(), stands == std::max(named.size(), size_t(number)) ? 0u : 1u);
    }
    Assets::Clear();
}

TEST_F(UnitTemplatesTest, EveryUnitOfTheCataloguesCanBeMadeMovesAndIsHeard)
{
    for (auto [table, folder, cell] :
        { std::tuple { "Tables/buildings", "Buildings/", 3 }, { "Tables/troops", "Troops/", 2 } }) {
        int count = 0;
        std::istringstream lines(Assets::Load<TextAsset>(table)->m_Text);
        for (std::string line; std::getline(lines, line); ++count) {
            auto name = std::string(Split(line, ",").at(size_t(cell)));
            auto unit
                = Assets::Load<SceneObject>((name.starts_with("ZIM") ? "ZIM_ZIM/" : "") + std::string(folder) + name);
            ASSERT_TRUE(unit) << name;
            auto troop = unit->Get<Audio_UnitData>();
            auto building = unit->Get<Audio_BuildingData>();
            EXPECT_TRUE(troop ? !troop->DeathVO.empty() : building && !building->Hit.empty()) << name;
            auto model = Assets::Load<Model>("Units/" + name);
            EXPECT_TRUE(model->m_Way != Way::None || model->m_Parts.size() > 1) << name << " keeps still";
        }
        EXPECT_GT(count, 50);
    }
}

TEST_F(UnitTemplatesTest, WheelsTurnWithTheWayAndWalkersHop)
{
    auto racer = Make("Troops/TROOP_SMOL_04_1STAR");
    Ref<SceneObject> wheels = racer->Find("Body/wheels 1"), body = racer->Find("Body");
    Frames(3);
    EXPECT_NEAR(Math::Angle(wheels->Up(), { 0, 1, 0 }), 0, 0.1f);
    float highest = 0;
    for (int i = 0; i < 12; ++i) {
        racer->SetPosition(racer->Position() + Vector3(0, 0, 0.01f));
        Frames(1);
        highest = std::max(highest, body->Position().y);
    }
    EXPECT_NEAR(Math::Angle(wheels->Up(), { 0, 1, 0 }), 0.12f / 0.115f * Math::RadiansToDegrees, 1);
    EXPECT_NEAR(highest, 0.05f * 0.88f, 0.005f);
}

TEST_F(UnitTemplatesTest, WhatStandsOnAMovingTopMovesWithIt)
{
    for (const char* name : { "BUILD_ALL_SILOFRUIT_WATA_LO_1STAR", "BUILD_ALL_SILOFRUIT_WATA_HI_5STAR",
             "BUILD_ALL_TREE_ROK_HI_4STAR", "BUILD_ALL_DEFTOWER_ALL_04_5STAR" }) {
        auto model = Assets::Load<Model>("Units/" + std::string(name));
        auto top = model->FindPart("top");
        ASSERT_TRUE(top) << name;
        EXPECT_NEAR(top->pivot.y + top->mesh->m_High.y, model->m_Height, 1e-4) << name;
    }
}

TEST_F(UnitTemplatesTest, AStoreShowsWhatItHoldsAsFarAsItCan)
{
    auto unit = Make("Buildings/BUILD_ALL_SILOCOIN_ALL_LO_1STAR");
    auto store = unit->Get<Building_HideableSettings>();
    Ref<Animator> animator = unit->Get<Animator>();
    store->ChangeToHalf();
    EXPECT_TRUE(store->m_HalfFull->IsShown() && !store->m_Full->IsShown());
    EXPECT_TRUE(animator->GetBool("HasResources"));
    store->ChangeToEmpty();
    EXPECT_FALSE(store->m_HalfFull->IsShown() || animator->GetBool("HasResources"));

    store->m_Full = nullptr;
    store->ChangeToHalf();
    store->ChangeToFull();
    EXPECT_FALSE(store->m_HalfFull->IsShown());
    EXPECT_TRUE(animator->GetBool("HasResources")) << "as it was";
}

}
