#include "game/ui/RowList.h"
#include "engine/base/Random.h"
#include "engine/ui/Input.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "tests/GameTest.h"

namespace {

// In the build menu, with rows of its own.
class RowListTest : public GameTest {
protected:
    void Show(int count)
    {
        m_List->Show(
            count, Callback<SceneObject&, int>([this](SceneObject& row, int entry) { m_Shown[&row] = entry; }));
        Step(0.1);
    }
    // Whatever part of an entry reaches into the window is shown there, by a row that was filled with it.
    void ExpectEveryEntryInView()
    {
        Area window = Rect::Of(m_List->Object())->ScreenArea(),
             content = m_List->Object().Get<ScrollView>()->Content()->ScreenArea();
        float pitch = content.Size().y / float(std::max(1, m_List->Count()));
        for (int entry = 0; entry < m_List->Count(); ++entry) {
            float top = content.max.y - float(entry) * pitch;
            if (top - pitch >= window.max.y - 1 || top <= window.min.y + 1)
                continue;
            auto row = m_List->RowOf(entry);
            ASSERT_TRUE(row && row->IsShown()) << entry;
            EXPECT_EQ(m_Shown[row.Get()], entry);
            EXPECT_NEAR(Rect::Of(*row)->ScreenArea().Middle().y, top - pitch / 2, 1);
        }
    }

    Ref<RowList> m_List;
    std::map<SceneObject*, int> m_Shown;
};

TEST_F(RowListTest, ShowsWhatIsInViewHoweverItIsMoved)
{
    Tap("Menu/Arrow");
    UI_BottomSlidingPanel::Instance()->OnClickCategoryBarButton(UI_BottomSlidingPanel::FACILITIES);
    Step(0.5);
    m_List = Find<RowList>("List/Facilities");
    for (int count : { 400, 7, 0, 1, 400 }) {
        SCOPED_TRACE(fmt::format("{} rows", count));
        Show(count);
        ExpectEveryEntryInView();
        for (int i = 0; i < 20; ++i) {
            if (i % 5 == 4)
                m_List->ScrollTo(::Random::Range(0, count + 1));
            Input::Press(Rect::Of(m_List->Object())->ScreenArea().Middle());
            Input::Move(
                Rect::Of(m_List->Object())->ScreenArea().Middle() + Vector2(0, ::Random::Range(-900.0f, 900.0f)));
            Frame();
            Input::Release();
            for (int frame = 0; frame < 5; ++frame) {
                Frame();
                ExpectEveryEntryInView();
            }
        }
    }
    EXPECT_LT(m_Shown.size(), 12u) << "few rows serve all";
}

}
