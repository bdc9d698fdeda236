#include "engine/base/Random.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "game/player/UserAccountManager.h"
#include "tests/GameTest.h"

namespace {

class RandomPlayTest : public GameTest {
protected:
    void PressAnyButton()
    {
        auto buttons = World::The().FindAll<Button>();
        if (buttons.empty())
            return; // the game starts anew just now
        auto rect = buttons[size_t(::Random::Range(0, int(buttons.size())))]->Object().Get<Rect>();
        Input::Tap(rect->ScreenArea().Middle(), ::Random::Range(0, 2));
    }
    void DragAnywhere()
    {
        Vector2 at { ::Random::Range(0.0f, float(Screen::Width())), ::Random::Range(0.0f, float(Screen::Height())) };
        Input::Press(at);
        for (int i = 0; i < 5; ++i) {
            at.y += ::Random::Range(-60.0f, 60.0f);
            Input::Move(at);
            Frame();
        }
        Input::Release();
    }
    static void BecomeAnybody()
    {
        auto account = UserAccountManager::Instance();
        if (!account->IsUserDataReady())
            return;
        account->SetKoins({ "900", 3 * ::Random::Range(0, 20) });
        account->SetGems(::Random::Range(0, 500));
        account->SetHQLevel(::Random::Range(1, 500));
        GlobalEvents::SendHQLevelChangedEvent();
        GlobalEvents::SendKoinsChanged();
    }
};

// Whatever he presses, in whatever order, nothing is logged as an error and nothing stands still for good.
TEST_F(RandomPlayTest, ACarelessPlayerBreaksNothing)
{
    constexpr std::pair<int, int> Windows[] = { { 1080, 1920 }, { 700, 400 }, { 300, 900 }, { 1200, 1600 } };
    for (int turn = 0; turn < 1000 && !HasFailure(); ++turn) {
        switch (::Random::Range(0, 40)) {
        case 0:
            PressBackKey();
            break;
        case 1: {
            auto [width, height] = Windows[::Random::Range(0, int(std::size(Windows)))];
            Screen::SetWindow(width, height);
            break;
        }
        case 2:
            Leave();
            Return(::Random::Range(0, 4) == 0 ? 4000 : 30);
            break;
        case 3:
            DragAnywhere();
            break;
        case 4:
            if (UserAccountManager::HasInstance())
                BecomeAnybody();
            break;
        default:
            PressAnyButton();
        }
        Step(::Random::Range(0, 10) == 0 ? 1.0 : 0.07);
        EXPECT_THAT(m_Log.TakeErrors(), testing::IsEmpty()) << "in turn " << turn;
        if (m_Engine->HasEnded())
            StartGame();
    }
    Quit();
    StartGame();
    EXPECT_TRUE(IsShown("Menu/Arrow"));
}

}
