#include "game/economy/FacilitiesManager.h"
#include "tests/GameTest.h"

namespace {

class IslandMotionTest : public GameTest {
protected:
    // The least and the greatest that `value` becomes in some seconds.
    template <class Value> Vector2 RangeOf(Value value, double seconds)
    {
        Vector2 range(value());
        for (double left = seconds; left > 0; left -= 1 / 30.0) {
            Frame();
            range = { std::min(range.x, value()), std::max(range.y, value()) };
        }
        return range;
    }
};

TEST_F(IslandMotionTest, TheIslandLivesBetweenTaps)
{
    FacilitiesManager::Instance()->ActivateFacility(0, false);
    Step(1);
    auto zim = Find("Zim/Body"), eyes = Find("Zim/Body/Eyes"), shroom = Find("Facility00/House/Body/left shroom");
    auto height = [](auto& object) { return [&] { return object->LocalScale().y; }; };
    Vector2 breath = RangeOf(height(zim), 2), blink = RangeOf(height(eyes), 4), sway = RangeOf(height(shroom), 3);
    EXPECT_NEAR(breath.y - breath.x, 0.03f, 0.003f);
    EXPECT_LT(blink.x, 0.4f);
    EXPECT_EQ(blink.y, 1);
    EXPECT_GT(sway.y - sway.x, 0.1f);
}

TEST_F(IslandMotionTest, AKoinsZStaysAZ)
{
    Tap(Vector2(540, 960));
    auto koins = Find("Gains/Koins");
    Vector2 turn = RangeOf(
        [&] {
            float most = 0;
            for (auto& koin : koins->Children())
                most = std::max(most, std::abs(std::remainder(Math::ToEuler(koin->LocalRotation()).z, 360.0f)));
            return most;
        },
        0.6);
    EXPECT_GT(turn.y, 5);
    EXPECT_LT(turn.y, 25.1f);
}

}
