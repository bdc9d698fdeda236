#include "game/core/GlobalEvents/Island.h"
#include "game/presentation/CameraFXManager.h"
#include "game/world/IslandSkinManager.h"
#include "tests/engine/EngineTest.h"

namespace {

class CameraFXTest : public EngineTest {};

TEST_F(CameraFXTest, TheIslandsLookBringsItsWeather)
{
    auto& root = LoadScene(R"(Test {
        Skins { + IslandSkinManager { } }
        Eye {
            + CameraFXManager { m_FXSettings: [
                { m_IslandSkinEnum: WINTER m_FXGameObject: Snow } { m_IslandSkinEnum: WINTER m_FXGameObject: Hail }
                { m_IslandSkinEnum: LAVA m_FXGameObject: Sparks } ] }
            Snow { }  Hail { }  Sparks { }
        }
    })")
                     .Root();
    auto shown = [&] {
        std::string all;
        for (const char* effect : { "Snow", "Hail", "Sparks" })
            if (root.Find("Eye")->Find(effect)->IsShown())
                all += effect;
        return all;
    };
    Step();
    EXPECT_EQ(shown(), "");
    IslandSkinManager::Instance()->m_CurrentSkin = IslandSkinEnum::WINTER;
    GlobalEvents::SendIslandSkinSet();
    EXPECT_EQ(shown(), "Snow");
    IslandSkinManager::Instance()->m_CurrentSkin = IslandSkinEnum::SPRING; // has none here
    GlobalEvents::SendIslandSkinSet();
    EXPECT_EQ(shown(), "");
}

}
