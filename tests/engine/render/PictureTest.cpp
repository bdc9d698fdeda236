#include "engine/render/Daylight.h"
#include "engine/render/Gl.h"
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"
#include "engine/render/Window.h"
#include "engine/render/WorldPicture.h"
#include "engine/ui/Image.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"
#include "tests/engine/EngineTest.h"

namespace {

// Never closed: the drivers' own leaks would be reported as ours.
Window* OpenWindow()
{
    std::string error;
    static Window* window = Window::Open({ .width = 120, .height = 160, .offscreen = true }, error).release();
    return window;
}

class PictureTest : public EngineTest {
protected:
    using Pixel = std::array<int, 3>;

    void SetUp() override
    {
        if (!OpenWindow())
            GTEST_SKIP() << "no GL here";
        Screen::SetWindow(120, 160);
        m_Picture = std::make_unique<WorldPicture>();
        Write("Models/Ground.data", R"(ModelData { m_Solids: [ { box: [9 1 9] colours: ["#808080"] top: "#808080"
            at: [0 -1 0] } ] })");
        Write("Models/Ball.data", R"(ModelData { m_Solids: [ { turned: [[0 0] [0.5 0.5] [0 1]] colours: ["#FF0000"]
            glow: 1 } ] })");
    }
    void TearDown() override
    {
        m_Picture = nullptr;
        Screen::SetWindow(1080, 1920);
    }
    std::vector<uint8_t> Draw()
    {
        m_Picture->Draw();
        return OpenWindow()->ReadPixels();
    }
    static std::vector<uint8_t> DrawWidgets(const Colour& below = { 0, 0, 0 })
    {
        glClearColor(below.r, below.g, below.b, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        Ui::Draw();
        return OpenWindow()->ReadPixels();
    }
    static Pixel At(const std::vector<uint8_t>& picture, int x, int y) // from the upper left
    {
        auto* pixel = &picture[size_t(y * 120 + x) * 4];
        return { pixel[0], pixel[1], pixel[2] };
    }

    std::unique_ptr<WorldPicture> m_Picture;
};

// What stands still is drawn once only: after every change the picture is that of one who draws all of it anew.
TEST_F(PictureTest, WhatIsKeptOfAStillWorldIsNeverOutOfDate)
{
    Write("Light/Noon.data", "Daylight { }");
    Write("Light/Evening.data", "Daylight { m_Light: [0.8 0.5 0.4] }");
    auto& root = LoadScene(R"(Test {
        Eye { + Object { position: [0 6 0] rotation: [90 0 0] } + Camera { } }
        Light { + WorldLight { m_Daylight: "Light/Noon" } }
        Land { + Object { position: [-4.5 0 0] } + Renderer { m_Model: "Models/Ground" m_Land: true } }
        More { + Object { active: false position: [0 -0.2 5] } + Renderer { m_Model: "Models/Ground" m_Land: true } }
        Shadow { + BlobShadow { m_Foot: 1 } }
        Still { + Object { position: [-1 0 1] } + Renderer { m_Model: "Models/Ball" } }
        Ball { + Object { position: [1 0 -1.5] } + Renderer { m_Model: "Models/Ball" } }
    })")
                     .Root();
    const std::pair<const char*, std::function<void()>> changes[] = {
        { "nothing", [] {} },
        { "a thing moves", [&] { root.Find("Still")->SetLocalPosition({ -2, 0, 1 }); } },
        { "and is painted", [&] { root.Find("Still")->Get<Renderer>()->m_Material.Set("_Transparent", 0.5f); } },
        { "the ground below a shadow is painted",
            [&] { root.Find("Land")->Get<Renderer>()->m_Material.Set("_Greying", 0.5f); } },
        { "land appears", [&] { root.Find("More")->SetActive(true); } },
        { "evening comes", [] { WorldLight::Instance()->CutTo("Light/Evening"); } },
        { "the camera rises", [&] { root.Find("Eye")->SetLocalPosition({ 0, 7, 0 }); } },
        { "the window is another one", [] { Screen::SetWindow(100, 150); } },
    };
    for (int frame = 0; frame < 320; ++frame) { // long enough for all that ever stands still
        root.Find("Ball")->SetLocalPosition({ 1 + 0.01f * float(frame % 50), 0, -1.5f });
        m_Picture->Draw();
    }
    for (auto& [what, change] : changes) {
        change();
        for (int frame = 0; frame < 3; ++frame) {
            auto kept = Draw();
            WorldPicture anew;
            anew.Draw();
            EXPECT_TRUE(kept == OpenWindow()->ReadPixels()) << what << ", picture " << frame;
        }
    }
}

TEST_F(PictureTest, TheSameDataGiveTheSamePictureWithShadowsOnLandOnly)
{
    auto& root = LoadScene(R"(Test {
        Eye { + Object { position: [0 6 0] rotation: [90 0 0] } + Camera { } }
        Land { + Object { position: [-4.5 0 0] } + Renderer { m_Model: "Models/Ground" m_Land: true } }
        Shadow { + BlobShadow { m_Foot: 1 } }
        Ball { + Object { position: [1 0 -1.5] } + Renderer { m_Model: "Models/Ball" } }
    })")
                     .Root();
    auto picture = Draw();
    EXPECT_EQ(picture, Draw());
    EXPECT_EQ(m_Picture->LastCounts().calls, 2);
    EXPECT_GT(At(picture, 81, 123)[0], 240); // the ball, right of the middle and below it
    int left = At(picture, 55, 80)[1], farLeft = At(picture, 10, 80)[1], right = At(picture, 65, 80)[1];
    EXPECT_LT(left, farLeft - 20);

    root.Find("Shadow")->SetActive(false);
    auto bare = Draw();
    EXPECT_NEAR(At(bare, 55, 80)[1], farLeft, 8);
    EXPECT_EQ(At(bare, 65, 80)[1], right); // the sky takes no shadow

    root.Find("Ball")->SetActive(false);
    EXPECT_NE(At(Draw(), 81, 123), At(bare, 81, 123));
}

TEST_F(PictureTest, AShadowIsWholeWhereItLiesInTheCornerOfAnother)
{
    auto& root = LoadScene(R"(Test {
        Eye { + Object { position: [0 6 0] rotation: [90 0 0] } + Camera { } }
        Land { + Renderer { m_Model: "Models/Ground" m_Land: true } }
        First { + BlobShadow { m_Foot: 1 } }
        Second { + Object { position: [1.2 0 1.2] } + BlobShadow { m_Foot: 1 } }
    })")
                     .Root();
    auto both = Draw();
    root.Find("First")->SetActive(false);
    auto second = Draw();
    EXPECT_EQ(At(both, 94, 46), At(second, 94, 46));
    root.Find("Second")->SetActive(false);
    EXPECT_LT(At(second, 94, 46)[1], At(Draw(), 94, 46)[1] - 20);
}

TEST_F(PictureTest, AShadowIsSeenAlsoRightBeforeTheEye)
{
    auto& root = LoadScene(R"(Test {
        Eye { + Object { position: [0 0.5 0] rotation: [20 0 0] } + Camera { } }
        Land { + Renderer { m_Model: "Models/Ground" m_Land: true } }
        Shadow { + Object { position: [0 0 1] } + BlobShadow { m_Foot: 0.6 } }
    })")
                     .Root();
    auto dark = Draw();
    root.Find("Shadow")->SetActive(false);
    EXPECT_LT(At(dark, 60, 100)[0], At(Draw(), 60, 100)[0] - 20);
}

TEST_F(PictureTest, AFaceIsLitAlikeHoweverItsModelWasTurned)
{
    Write("Light/Lamp.data", "Daylight { m_ToSun: [0 0 1] m_Shade: [0 0 0] m_Haze: 0 }");
    Write("Models/Box.data", R"(ModelData { m_Solids: [ { box: [4 4 4] rotation: [5 0 0] colours: ["#FFFFFF"] } ] })");
    auto& root = LoadScene(R"(Test {
        Eye { + Object { position: [0 2 9] rotation: [0 180 0] } + Camera { } }
        Light { + WorldLight { m_Daylight: "Light/Lamp" } }
        Box { + Renderer { m_Model: "Models/Box" } }
    })")
                     .Root();
    for (float turn : { 0, -5, -10 }) { // -5: just towards the light
        root.Find("Box")->SetLocalRotation(Math::Euler(0, turn, 0));
        EXPECT_GT(At(Draw(), 60, 80)[1], 240) << turn;
    }
}

TEST_F(PictureTest, EqualModelsTakeOneCallHoweverTheyArePainted)
{
    auto& root = LoadScene(R"(Test {
        Eye { + Object { position: [0 0 -9] } + Camera { } }
        Ball { + Renderer { m_Model: "Models/Ball" } }
    })")
                     .Root();
    Ref<SceneObject> ball = root.Find("Ball");
    for (int i = 0; i < 20; ++i)
        root.AddCopy(*ball)->Get<Renderer>()->m_Material.Set("_DamageFlash", float(i) / 20);
    root.AddCopy(*ball)->SetPosition({ 99, 0, 0 }); // out of sight
    Draw();
    EXPECT_EQ(m_Picture->LastCounts().calls, 1);
    EXPECT_EQ(m_Picture->LastCounts().triangles, 21 * ball->Get<Renderer>()->Mesh()->TriangleCount());
}

TEST_F(PictureTest, AnIconIsAModelBeforeNothing)
{
    auto pixels = m_Picture->TakePicture(*Assets::Load<Model>("Models/Ball"), 40, 40);
    ASSERT_EQ(pixels.size(), 40u * 40 * 4);
    EXPECT_EQ(pixels[3], 0);
    EXPECT_EQ(pixels[(20 * 40 + 20) * 4 + 3], 255);
    EXPECT_GT(pixels[(20 * 40 + 20) * 4], 240);
}

// Widgets that rest have a picture of their own: after every change it is that of one who draws all of them anew.
TEST_F(PictureTest, WhatIsKeptOfWidgetsIsNeverOutOfDate)
{
    Ui::Attach(*m_World);
    auto& root = LoadScene(R"(Test { Canvas { + Canvas { }
        Dim { + Rect { m_Anchors: Fill m_Size: [0 0] } + Image { m_Colour: "#0E2E5094" } }
        Panel { + Rect { m_Size: [600 600] } + Image { m_Colour: "#FFF7EA" } }
        Red { + Rect { m_Size: [200 200] m_Position: [-300 -300] } + Image { m_Colour: "#FF000080" } }
        Blue { + Rect { m_Size: [200 200] m_Position: [-200 -200] } + Image { m_Colour: "#0000FF" } }
        Words { + Rect { m_Size: [600 200] } + Text { m_Text: "Zim" m_FontSize: 180 m_Colour: "#473925" } }
    } })")
                     .Root();
    auto red = root.Find("Canvas/Red");
    const std::pair<const char*, std::function<void()>> changes[] = {
        { "nothing", [] {} },
        { "one is painted", [&] { red->Get<Image>()->SetColour({ 0, 1, 0, 0.3f }); } },
        { "it moves", [&] { Rect::Of(*red)->SetPosition({ -250, 300 }); } },
        { "another comes to lie on it", [&] { root.Find("Canvas/Panel")->SetSiblingIndex(4); } },
        { "it goes", [&] { red->SetActive(false); } },
        { "it comes back", [&] { red->SetActive(true); } },
        { "the window is another one", [] { Screen::SetWindow(100, 150); } },
    };
    const Colour sky { 0.5f, 0.8f, 1 };
    for (auto& [what, change] : changes) {
        for (int frame = 0; frame < 20; ++frame) // long enough to be kept
            DrawWidgets(sky);
        change();
        DrawWidgets(sky);
        auto kept = DrawWidgets(sky);
        Ui::LoseGraphics();
        DrawWidgets(sky);
        auto anew = DrawWidgets(sky);
        int most = 0;
        for (size_t i = 0; i < kept.size(); ++i)
            most = std::max(most, std::abs(kept[i] - anew[i]));
        EXPECT_LE(most, 2) << what; // colours are rounded once more
    }
    Ui::LoseGraphics();
}

TEST_F(PictureTest, WidgetsAreDrawnAlikeAgainAndSharpWhereTheyRestAtAnotherSize)
{
    Ui::Attach(*m_World);
    auto& root = LoadScene(R"(Test {
        Canvas { + Canvas { }
            Plain { + Rect { m_Size: [900 360] m_Position: [0 400] } + Text { m_Text: "Zim" m_FontSize: 270 } }
            Grown { + Object { scale: 1.5 } + Rect { m_Size: [600 240] m_Position: [0 -400] }
                + Text { m_Text: "Zim" m_FontSize: 180 } }
        }
    })")
                     .Root();
    DrawWidgets(); // it might still grow
    auto picture = DrawWidgets();
    EXPECT_EQ(picture, DrawWidgets());
    auto middle = picture.begin() + ptrdiff_t(picture.size() / 2);
    EXPECT_TRUE(std::equal(picture.begin(), middle, middle, picture.end())) << "the halves differ";
    EXPECT_TRUE(std::any_of(picture.begin(), middle, [](uint8_t part) { return part > 0 && part < 255; }));

    root.Find("Canvas/Plain")->SetActive(false);
    EXPECT_NE(picture, DrawWidgets());
    Ui::LoseGraphics(); // another window
    root.Find("Canvas/Plain")->SetActive(true);
    DrawWidgets();
    EXPECT_EQ(picture, DrawWidgets());
    Ui::LoseGraphics();
}

TEST_F(PictureTest, AWidgetThatHasGrownLooksAsIfItHadAlwaysBeenOfThatSize)
{
    Ui::Attach(*m_World);
    auto& root = LoadScene(R"(Test {
        Canvas { + Canvas { }
            Upright { + Rect { m_Size: [900 360] m_Position: [0 400] } + Text { m_Text: "Zim" m_FontSize: 600 } }
            Tilted { + Object { rotation: [0 0 9] } + Rect { m_Size: [900 360] m_Position: [0 -400] }
                + Text { m_Text: "Zim" m_FontSize: 600 } }
        }
    })")
                     .Root();
    for (float scale : { 0.0f, 0.1f, 0.2f, 0.35f }) {
        for (const char* widget : { "Canvas/Upright", "Canvas/Tilted" })
            root.Find(widget)->SetLocalScale(Vector3(scale));
        DrawWidgets();
    }
    auto grown = DrawWidgets();
    Ui::LoseGraphics(); // another window
    DrawWidgets();
    auto always = DrawWidgets();
    int most = 0;
    for (size_t i = 0; i < grown.size(); ++i)
        most = std::max(most, std::abs(grown[i] - always[i]));
    EXPECT_LT(most, 30); // the letters lie elsewhere in the atlas
    Ui::LoseGraphics();
}

TEST_F(PictureTest, AWidgetThatIsAllCornersLeavesLargerOnesTheirOwn)
{
    Ui::Attach(*m_World);
    Write("Widgets/Shapes/Box.data", R"(Shape { m_Layers: [ { m_Colour: "#FF0000" m_Corner: 90 } ] })");
    auto& root = LoadScene(R"(Test {
        Canvas { + Canvas { }
            Least { + Object { active: false } + Rect { m_Size: [207 207] m_Position: [0 -400] }
                + Image { m_Sprite: "Shapes/Box" } }
            Large { + Rect { m_Size: [900 600] m_Position: [0 360] } + Image { m_Sprite: "Shapes/Box" } }
        }
    })")
                     .Root();
    auto alone = DrawWidgets();
    EXPECT_EQ(At(alone, 60, 40)[0], 255);
    Ui::LoseGraphics();
    root.Find("Canvas/Least")->SetActive(true);
    auto both = DrawWidgets();
    EXPECT_NE(alone, both);
    EXPECT_TRUE(std::equal(alone.begin(), alone.begin() + ptrdiff_t(alone.size() / 2), both.begin()));
    Ui::LoseGraphics();
}

TEST_F(PictureTest, AnEdgeThatSpansALargeScreenIsDrawnAlsoBesideAShortOne)
{
    Ui::Attach(*m_World);
    Write("Widgets/Shapes/Sky.data", R"(Shape { m_Layers: [ { m_Colour: "#FF0000" m_Cloud: Above } ] })");
    auto& root = LoadScene(R"(Test { Canvas { + Canvas { }
        Short { + Object { active: false } + Rect { m_Size: [1080 600] m_Position: [0 -5000] }
            + Image { m_Sprite: "Shapes/Sky" } }
        Edge { + Rect { m_Size: [50000 600] } + Image { m_Sprite: "Shapes/Sky" } } } })")
                     .Root(); // 5000 pixels
    auto alone = DrawWidgets();
    EXPECT_EQ(At(alone, 60, 80)[0], 255);
    Ui::LoseGraphics();
    root.Find("Canvas/Short")->SetActive(true);
    EXPECT_EQ(alone, DrawWidgets());
    Ui::LoseGraphics();
}

}
