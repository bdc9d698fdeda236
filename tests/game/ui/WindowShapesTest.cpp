#include "engine/render/Camera.h"
#include "engine/ui/Screen.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/player/PlayerPreference.h"
#include "game/player/UserAccountManager.h"
#include "tests/GameTest.h"

namespace {

class WindowShapesTest : public GameTest {
protected:
    bool Pays(Vector2 position)
    {
        ZimzimNumber before = UserAccountManager::Instance()->GetKoins();
        Tap(position);
        return UserAccountManager::Instance()->GetKoins() > before;
    }
    static Vector2 HQ() { return Camera::Main()->WorldToScreen(Vector3(0, 0.6f, 0)); }
    std::vector<Area> Amounts() const // that are seen
    {
        std::vector<Area> areas;
        for (const auto& amount : Find("Gains/Amounts")->Children())
            if (amount->IsShown()) {
                Vector2 half = amount->Get<Text>()->TextSize() * Screen::Unit() * 0.5f, middle(amount->Position());
                areas.push_back({ middle - half, middle + half });
            }
        return areas;
    }
};

TEST_F(WindowShapesTest, InAWideWindowTheIslandPaysAndTheInterfaceBesideItDoesNot)
{
    SetWindow(1600, 900);
    Step(0.5);
    Vector2 island = HQ(), banks[] = { { 200, 20 }, { 200, 890 } };
    Vector2 list { 1330, 300 };
    EXPECT_NEAR(island.x, 530, 1);
    EXPECT_TRUE(Pays(island));
    EXPECT_FALSE(Pays(banks[0]));
    EXPECT_FALSE(Pays(banks[1]));

    Tap("Menu/Arrow");
    Step(0.5);
    EXPECT_EQ(HQ(), island);
    EXPECT_TRUE(Pays(island));
    EXPECT_FALSE(Pays(list));
}

TEST_F(WindowShapesTest, AWindowResizedInPictureModeHasTheIslandInItsMiddleAndAfterwardsInItsView)
{
    Tap("Menu/Camera");
    SetWindow(1600, 900);
    Step(0.5);
    EXPECT_NEAR(HQ().x, 800, 1);
    Tap("TopBar/Bar/Back");
    Step(0.5);
    EXPECT_NEAR(HQ().x, 530, 1);
    SetWindow(540, 960);
    Step(0.5);
    EXPECT_NEAR(HQ().x, 270, 1);
}

TEST_F(WindowShapesTest, TheHQStaysInSightBetweenTheCountersAndTheOpenMenu)
{
    Tap("Menu/Arrow");
    for (auto [width, height] :
        { std::pair(540, 960), std::pair(450, 1000), std::pair(768, 1024), std::pair(600, 900), std::pair(900, 900) }) {
        SCOPED_TRACE(fmt::format("{}x{}", width, height));
        SetWindow(width, height);
        Step(0.5);
        float counters = Find<Rect>("Currency/Rates")->ScreenArea().min.y;
        float arrow = Find<Rect>("Menu/Arrow")->ScreenArea().max.y;
        EXPECT_GT(counters - arrow, height * 0.1f);
        EXPECT_NEAR(HQ().y, (counters + arrow) / 2, height * 0.04f);
    }
}

TEST_F(WindowShapesTest, FlyingAmountsNeverCoverEachOtherAndAPrizeFliesAlone)
{
    for (int tap = 0; tap < 40; ++tap) {
        Pays(HQ());
        auto areas = Amounts();
        for (size_t i = 0; i < areas.size(); ++i)
            for (size_t j = 0; j < i; ++j)
                EXPECT_FALSE(areas[i].min.x < areas[j].max.x && areas[j].min.x < areas[i].max.x
                    && std::abs(areas[i].Middle().y - areas[j].Middle().y) < 70 * Screen::Unit())
                    << "after tap " << tap;
    }
    EXPECT_GT(Amounts().size(), 3u);
    KoinsGenerationManager::Instance()->GenerateActiveKoins(500);
    Pays(HQ());
    EXPECT_EQ(Amounts().size(), 1u);
}

}
