#include "engine/render/Camera.h"
#include "game/presentation/Scene_ShaderControlManager.h"
#include "game/world/Building_ShaderController.h"
#include "game/world/Tile_ShaderController.h"
#include "tests/engine/EngineTest.h"

namespace {

class LooksTest : public EngineTest {
protected:
    LooksTest()
    {
        for (const char* shader :
            { "Fernloom/Placeholder/TranslucentShader", "Fernloom/UIFeedback/ErrorShader", "Own" })
            Write(fmt::format("Shaders/{}.data", shader), "Shader { }");
        m_Root = &LoadScene(R"(Test {
            Eye { + Camera { } }
            Looks { + Scene_ShaderControlManager { } }
            House {
                + Building_ShaderController { m_Renderers: [ Body Roof ]  m_Shadows: [ Shadow ]  m_MainLODObjects: [ Body ] }
                Body { + Renderer { m_Material: { m_Shader: "Shaders/Own" } } }
                Roof { + Renderer { } }
                Shadow { + BlobShadow { } }
            }
            Tile { + Tile_ShaderController { m_Renderer: Ground } Ground { + Renderer { } } }
        })")
                      .Root();
        Step();
        m_House = m_Root->Find("House")->Get<Building_ShaderController>();
    }
    std::string ShaderOf(const char* part)
    {
        auto shader = m_Root->Find(part)->Get<Renderer>()->m_Material.GetShader();
        return shader ? std::string(shader->Name()) : "";
    }
    float Number(const char* part, const char* name)
    {
        return m_Root->Find(part)->Get<Renderer>()->m_Material.Number(name);
    }

    Ref<SceneObject> m_Root;
    Ref<Building_ShaderController> m_House;
};

TEST_F(LooksTest, TheHighestFlagShowsAndTheOwnShadersComeBack)
{
    m_House->SetupShaderControlArray();
    m_House->SetupRendererData();
    m_House->ApplyTranslucentShader();
    m_House->ApplyErrorShader();
    m_House->EvaluateShaders();
    EXPECT_EQ(ShaderOf("House/Roof"), "Fernloom/UIFeedback/ErrorShader");
    m_House->RemoveErrorShader();
    m_House->EvaluateShaders();
    EXPECT_EQ(ShaderOf("House/Body"), "Fernloom/Placeholder/TranslucentShader");
    m_House->SetupRendererData(); // picked up again meanwhile
    m_House->RemoveTranslucentShader();
    m_House->EvaluateShaders();
    EXPECT_EQ(ShaderOf("House/Body"), "Own");
    EXPECT_EQ(ShaderOf("House/Roof"), "");
}

TEST_F(LooksTest, FlashesFadeByThemselvesAndFrostHolds)
{
    m_House->TriggerDamage();
    m_House->TriggerFreeze();
    Step(0.3);
    EXPECT_NEAR(Number("House/Body", "_DamageFlash"), 0.2, 0.01);
    Step(0.3);
    EXPECT_FLOAT_EQ(Number("House/Body", "_DamageFlash"), 0);
    EXPECT_FLOAT_EQ(Number("House/Body", "_FreezeFlash"), 0.6f);
    m_House->TriggerUnFreeze();
    Step(0.6);
    EXPECT_FLOAT_EQ(Number("House/Body", "_FreezeFlash"), 0);
}

TEST_F(LooksTest, FarAwayDetailsAreNotDrawnAndHiddenShadowsStayHidden)
{
    m_House->SetupShaderControlArray();
    m_House->HideShadows();
    auto enabled = [&](const char* part) { return m_Root->Find(part)->Get<Renderer>()->IsEnabled(); };
    Camera::Main()->Object().SetPosition({ 0, 0, -10.1f });
    Step();
    EXPECT_TRUE(enabled("House/Body") && !enabled("House/Roof") && !enabled("House/Shadow"));
    Camera::Main()->Object().SetPosition({ 0, 0, -10 });
    Step();
    EXPECT_TRUE(enabled("House/Roof") && enabled("House/Shadow"));
    EXPECT_FALSE(m_Root->Find("House/Shadow")->IsShown());
}

TEST_F(LooksTest, ATileShowsItsHighestOptionAndFlickersWhileSelected)
{
    auto tile = m_Root->Find("Tile")->Get<Tile_ShaderController>();
    tile->UpdateFunc();
    EXPECT_FLOAT_EQ(Number("Tile/Ground", "_ColorReplaceMode"), 0); // nothing was ever written
    tile->m_ActiveOptions[int(TileShaderMode::SELECTED)] = true;
    tile->UpdateFunc();
    EXPECT_FLOAT_EQ(Number("Tile/Ground", "_ColorReplaceMode"), 1);
    auto manager = Scene_ShaderControlManager::Instance();
    manager->AddSelectedTileShaderController(tile);
    Step(0.1);
    EXPECT_NEAR(Number("Tile/Ground", "_ExtraVars"), 0.5 * std::sin(manager->m_TimeElapsed), 1e-5);
    tile->m_ActiveOptions = { true, true, true };
    tile->UpdateFunc();
    EXPECT_EQ(m_Root->Find("Tile/Ground")->Get<Renderer>()->m_Material.Vector("_ColorMod"), Vector4(1, 0, 0, 1));
    tile->m_ActiveOptions = {};
    tile->UpdateFunc();
    EXPECT_FLOAT_EQ(Number("Tile/Ground", "_ColorReplaceMode"), 5);
}

TEST_F(LooksTest, AHundredBuildingsTakeTheirTurnInAFrame)
{
    for (int i = 0; i < 250; ++i)
        m_Root->AddCopy(m_House->Object())->Get<Building_ShaderController>()->TriggerDamage();
    auto hit = [&] {
        int count = 0;
        for (auto& house : m_World->FindAll<Building_ShaderController>())
            count += house->m_TriggerDamageFlashValue == 0.5f;
        return count;
    };
    Step();
    EXPECT_EQ(hit(), 151); // the first house was not hit
    Step(2 / 30.0);
    EXPECT_EQ(hit(), 0);
}

}
