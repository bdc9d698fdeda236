/*
 * Taps through the filter, counts and rates controls and checks that one tooltip opens, takes the
 * next control's text while it stays open, and closes with a press elsewhere. The test is one long
 * chain: the open menu, the filter's choices and the window size carry over, so a tap moved or
 * left out changes what later checks see.
 */
#include "engine/ui/Screen.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/ui/PlayerUIManager.h"
#include "tests/GameTest.h"

namespace {

TEST_F(GameTest, ATooltipOpensIsRefilledAndClosesWithTheNextPress)
{
    Tap("Menu/Arrow");
    Step(0.5);
    UI_BottomSlidingPanel::Instance()->OnClickCategoryBarButton(UI_BottomSlidingPanel::BUILDINGS);
    Tap("Counts/Filter");
    Step(0.3);
    Tap("Rates/PerTap");
    EXPECT_EQ(TextOf("Tooltip/Plain/Label"), "Koins per tap in total");
    EXPECT_TRUE(IsShown("Tooltip/Plain"));
    EXPECT_TRUE(IsShown("Filter/Choices")) << "a press on something else closes it, but not this one";
    Tap("Counts/Plate");
    EXPECT_TRUE(IsShown("Tooltip/Plain"));
    EXPECT_EQ(TextOf("Tooltip/Plain/Label"), "Multiplier");
    Tap("Choices/Help");
    EXPECT_TRUE(IsShown("Tooltip/Legend"));
    for (auto [width, height] : { std::pair(1080, 1920), { 768, 1024 }, { 1080, 2400 }, { 1600, 900 } }) {
        SetWindow(width, height);
        for (const char* control : { "Choices/Help", "Counts/Plate", "Rates/PerTap" }) {
            SCOPED_TRACE(fmt::format("{} at {} x {}", control, width, height));
            Tap(control);
            Step(0.3);
            Area panel = Find<Rect>("Canvas/Tooltip")->ScreenArea(), screen = Screen::Column(),
                 pressed = Find<Rect>(control)->ScreenArea();
            EXPECT_TRUE(screen.Contains(panel.min) && screen.Contains(panel.max));
            // Wholly above or wholly below the pressed control; a tooltip beside it that shares
            // part of its height fails too.
            EXPECT_TRUE(panel.max.y <= pressed.min.y || panel.min.y >= pressed.max.y);
        }
    }
    // The window is still 1600 x 900 from the last round, so this presses at 320, 450.
    Tap({ float(Screen::Width()) * 0.2f, float(Screen::Height()) * 0.5f });
    EXPECT_FALSE(IsShown("Canvas/Tooltip"));
    EXPECT_TRUE(IsShown("Filter/Choices")) << "the press that closes a tooltip closes nothing else";
    EXPECT_FALSE(PlayerUIManager::Instance()->m_TooltipOpen);
}

}
