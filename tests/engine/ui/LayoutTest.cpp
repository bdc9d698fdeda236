#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"
#include "tests/engine/ui/UiTest.h"

namespace {
class LayoutTest : public UiTest {
protected:
    std::string Areas(std::initializer_list<std::string_view> paths) // in pixels
    {
        std::string text;
        for (auto path : paths) {
            Area area = Get<Rect>(path).ScreenArea();
            text += fmt::format("{:.0f},{:.0f} {:.0f}x{:.0f} ", area.min.x, area.min.y, area.Size().x, area.Size().y);
        }
        return text;
    }
};
}

TEST_F(LayoutTest, RectanglesHangOnThoseAroundThemAndFollowTheWindow)
{
    Show(R"(
        Corner { + Rect { m_Anchors: TopRight m_Pivot: [1 1] m_Position: [-20 -20] m_Size: [100 60] } }
        Strip { + Rect { m_Anchors: FillBottom m_Pivot: [0.5 0] m_Size: [-40 200] }
            Half { + Rect { m_Anchors: "0.5 0 1 1" m_Size: [0 0] } } }
        Bank { + Rect { m_Anchors: FillTop m_Pivot: [0.5 1] m_Size: [0 40] m_On: Window } }
        Toast { + Rect { m_Anchors: Top m_Pivot: [0.5 1] m_Size: [100 40] m_On: View } }
    )");
    EXPECT_EQ(Areas({ "Corner", "Strip", "Strip/Half" }), "480,920 50x30 10,0 520x100 270,0 260x100 ");

    Screen::SetWindow(1600, 900); // a column at the right edge, 540 wide
    EXPECT_EQ(Areas({ "Corner", "Strip", "Strip/Half" }), "1540,860 50x30 1070,0 520x100 1330,0 260x100 ");
    EXPECT_EQ(Areas({ "Bank", "Toast" }), "0,880 1600x20 505,880 50x20 ");

    Screen::SetWindow(768, 1024); // a tablet: the canvas is never lower than 1600
    EXPECT_NEAR(Get<Rect>("").Width(), 1200, 0.1f);
    EXPECT_EQ(Areas({ "Corner", "Bank", "Toast" }), "691,973 64x38 0,998 768x26 352,998 64x26 ");
}

TEST_F(LayoutTest, MovingByHandAndByAnchorsAgree)
{
    Show("Box { + Rect { m_Size: [400 400] } Item { + Rect { m_Anchors: Top m_Position: [0 -50] } } }");
    auto& item = Get<Rect>("Box/Item");
    EXPECT_EQ(Find("Box/Item").LocalPosition(), Vector3(0, 150, 0));
    Find("Box/Item").SetLocalPosition({ 30, 100, 0 });
    EXPECT_EQ(item.Position(), Vector2(30, -100));
    Get<Rect>("Box").SetSize({ 400, 600 }); // it stays at its distance from the top
    EXPECT_EQ(item.Position(), Vector2(30, -100));
    Get<Rect>("Box").Size();
    EXPECT_EQ(Find("Box/Item").LocalPosition(), Vector3(30, 200, 0));

    // A copy can be moved at once, also below something hidden.
    Find("Box").SetActive(false);
    auto copy = Find("Box").AddCopy(Find("Box/Item"));
    copy->SetLocalPosition({ 0, -305, 0 });
    Find("Box").SetActive(true);
    Frame();
    EXPECT_EQ(copy->LocalPosition(), Vector3(0, -305, 0));
}

TEST_F(LayoutTest, RowsColumnsAndGridsSkipWhatIsHidden)
{
    Show(R"(
        Row { + Rect { m_Size: [10 40] m_Fit: Both } + Row { m_Spacing: 10 m_Padding: [20 5 20 5] }
            A { + Rect { m_Size: [100 80] } } B { + Rect { m_Size: [60 40] } } C { + Rect { m_Size: [100 40] } } }
        Column { + Rect { m_Size: [100 500] } + Column { m_Align: [0 1] m_Stretch: true }
            A { + Rect { m_Size: [10 100] } } B { + Rect { m_Size: [10 100] } } C { + Rect { m_Size: [10 50] m_Grows: true } } }
        Grid { + Rect { m_Size: [330 0] m_Fit: Height } + Grid { m_Spacing: [10 20] m_Align: 0 }
            A { + Rect } B { + Rect } C { + Rect } D { + Rect } E { + Rect } }
    )");
    auto size = [&](std::string_view path) { return Get<Rect>(path).Size(); };
    auto place = [&](std::string_view path) { return Vector2(Find(path).LocalPosition()); };
    EXPECT_EQ(size("Row"), Vector2(320, 90));
    EXPECT_EQ(place("Row/B"), Vector2(0, 0));
    Find("Row/A").SetActive(false);
    EXPECT_EQ(size("Row"), Vector2(210, 50)); // at once
    EXPECT_EQ(place("Row/B"), Vector2(-55, 0));

    EXPECT_EQ(size("Column/A"), Vector2(100, 100));
    EXPECT_EQ(size("Column/C"), Vector2(100, 300));
    EXPECT_EQ(place("Column/A"), Vector2(0, 200));
    Find("Column/B").Destroy();
    Frame();
    EXPECT_EQ(size("Column/C"), Vector2(100, 400));

    Find("Row/C").SetSiblingIndex(0); // before the hidden one and B
    Frame();
    EXPECT_GT(place("Row/B").x, place("Row/C").x);

    EXPECT_EQ(size("Grid"), Vector2(330, 220)); // three, then two
    EXPECT_EQ(place("Grid/D"), Vector2(-115, -60));
    Find("Grid/A").SetActive(false);
    Find("Grid/B").SetActive(false);
    EXPECT_EQ(size("Grid"), Vector2(330, 100));
    EXPECT_EQ(place("Grid/C"), Vector2(-115, 0));
}
