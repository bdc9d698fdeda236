/*
 * Resizes the window, moves the camera and opens menus, then checks where the island and the
 * flying amounts end up on the screen and which presses still earn Koins. The fixture measures
 * this from outside: a tap pays if the balance grows, and places are read in pixels from the
 * camera and the interface. Where a change moves the island, the test steps the game before it
 * reads the new place.
 */
#include "engine/render/Camera.h"
#include "engine/render/Window.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "game/economy/FloatingTextPoolManager.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/ui/PlayerUIManager.h"
#include "tests/GameTest.h"

namespace {

class WindowShapesTest : public GameTest {
protected:
    // True when the tap leaves more Koins than before. It is a real tap with its effects, so it
    // also serves to send amounts flying.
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
                // Text size is in interface units, which the unit turns into pixels. A text 200
                // wide at a unit of 0.5 has a half of 50, so around x 300 it spans 250 to 350.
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
    // The island is expected at 530, the middle of the first 1060 pixels. The banks are inside
    // that range but 20 and 10 pixels from the window's edges; the list at 1330 is beyond it.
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

TEST_F(WindowShapesTest, AWindowHasTheIslandInItsMiddleWhileNothingStandsBesideItAndAfterwardsInItsView)
{
    Tap("Menu/Camera");
    SetWindow(1600, 900);
    Step(0.5);
    EXPECT_NEAR(HQ().x, 800, 1);
    auto home = [&] { return Find<Rect>("Canvas/View")->ScreenArea().Middle().x; };
    EXPECT_GT(home(), 1500) << "beside the island, not over it";
    Tap("TopBar/Bar/Back");
    Step(0.5);
    EXPECT_NEAR(HQ().x, 530, 1);
    EXPECT_LT(home(), 1060);
    Tap("Menu/Edit");
    Step(0.5);
    EXPECT_NEAR(HQ().x, 800, 1);
    Tap("TopBar/Bar/Back");
    // With the canvases hidden nothing stands beside the island, so it returns to 800, half of
    // 1600, and goes back to 530 once they are restored.
    PlayerUIManager::Instance()->HideAllCanvasesForTutorial();
    Step(0.5);
    EXPECT_NEAR(HQ().x, 800, 1);
    PlayerUIManager::Instance()->RestoreAllCanvasesForTutorial();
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
        // At 540 x 960 the gap must exceed 96 pixels, and the HQ may be 38.4 off its middle. Both
        // limits grow with the height.
        EXPECT_GT(counters - arrow, height * 0.1f);
        EXPECT_NEAR(HQ().y, (counters + arrow) / 2, height * 0.04f);
    }
}

TEST_F(WindowShapesTest, ADragEndsWhenThePlayerTurnsToAnotherWindow)
{
    auto yaw = [] { return ZimzimCameraManager::Instance()->m_RotationAngle; };
    using Kind = WindowEvent::Kind;
    for (Kind leaves : { Kind::Unfocused, Kind::Hidden }) {
        float before = yaw();
        Input::Press({ 500, 500 });
        Step(0.1);
        Input::Move({ 600, 500 });
        Step(0.1);
        float turned = yaw();
        // Without this check a drag that never turned the camera would pass the comparison at the
        // end.
        EXPECT_NE(turned, before);
        // Leaving the window has to end the drag by itself, as the test sends no release;
        // otherwise the next move of 100 pixels would turn the camera further.
        m_Engine->Take({ .kind = leaves });
        Step(0.1);
        m_Engine->Take({ .kind = Kind::Shown });
        Input::Move({ 700, 500 }); // the button was released over there
        Step(0.1);
        EXPECT_EQ(yaw(), turned);
    }
}

TEST_F(WindowShapesTest, FlyingAmountsNeverCoverEachOtherAndAPrizeFliesAlone)
{
    for (int tap = 0; tap < 40; ++tap) {
        Pays(HQ());
        auto areas = Amounts();
        // j stays below i, so a pair is compared once. Two amounts clash when their widths overlap
        // and their middles are under 70 units apart in height.
        for (size_t i = 0; i < areas.size(); ++i)
            for (size_t j = 0; j < i; ++j)
                EXPECT_FALSE(areas[i].min.x < areas[j].max.x && areas[j].min.x < areas[i].max.x
                    && std::abs(areas[i].Middle().y - areas[j].Middle().y) < 70 * Screen::Unit())
                    << "after tap " << tap;
    }
    // Makes sure that the loop above had pairs to compare and that the prize has other amounts to
    // replace.
    EXPECT_GT(Amounts().size(), 3u);
    KoinsGenerationManager::Instance()->GenerateActiveKoins(500);
    Pays(HQ());
    EXPECT_EQ(Amounts().size(), 1u);
}

TEST_F(WindowShapesTest, NeitherTheHotButtonsNorTheWindowsEdgesHideALongAmount)
{
    SetWindow(540, 960);
    // A failed ASSERT returns from the lambda alone, so the test goes on with its next call.
    auto expectSeen = [&](float from) {
        for (int i = 0; i < 3; ++i)
            FloatingTextPoolManager::Instance()->SpawnFromPool("542.752M");
        Frame();
        ASSERT_GE(Amounts().size(), 2u);
        for (const Area& amount : Amounts()) {
            EXPECT_GT(amount.min.x, from);
            EXPECT_LT(amount.max.x, 540);
        }
        Step(1);
    };
    expectSeen(Find<Rect>("HotButtons/UI_QuestButton")->ScreenArea().max.x);
    Tap("Menu/Arrow");
    for (float side : { -4, 4 }) { // looks at a facility
        ZimzimCameraManager::Instance()->ZoomToNewLocation({ side, 0, 0 }, 0, 45, 0.4f, CameraMode::STATIC);
        Step(1);
        expectSeen(0);
    }
}

TEST_F(WindowShapesTest, AmountsStayOverTheIslandWhereverTheCameraLooks)
{
    SetWindow(1600, 900);
    for (float side : { -8, 8 }) {
        ZimzimCameraManager::Instance()->ZoomToNewLocation({ side, 0, 0 }, 0, 45, 0.3f, CameraMode::STATIC);
        Step(2);
        // A fixed spot, because HQ() moves across the screen when the camera looks 8 to the side.
        EXPECT_TRUE(Pays({ 500, 450 }));
        ASSERT_FALSE(Amounts().empty());
        EXPECT_GT(Amounts()[0].min.x, 0);
        EXPECT_LT(Amounts()[0].max.x, Screen::View().max.x);
    }
}

}
