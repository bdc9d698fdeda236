#include "engine/base/Strings.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/player/UserAccountManager.h"
#include "game/screens/UI_HQ_Prestige.h"
#include "tests/GameTest.h"

namespace {

using PrestigeButtonTest = GameTest;

TEST_F(PrestigeButtonTest, RestsWhileTheGameIsClosedAndAnAdvertEndsIt)
{
    UserAccountManager::Instance()->SetHQLevel(411);
    Tap("Menu/Arrow");
    Step(0.5);
    EXPECT_EQ(TextOf("Prestige/Content/Amount/Value"), "12") << "sparks";
    GlobalEvents::SendPrestigeEvent();
    Step(0.1);
    EXPECT_THAT(TextOf("Prestige/Content/Amount/Value"), testing::StartsWith("29M"));
    EXPECT_EQ(Find<Image>("Prestige/Face")->GetColour(), Colour()) << "an advert can be asked for";

    Services::The().SaveAll();
    Kill(); // the rest was stored when it began, not when the game is left
    Time::SetUnix(Time::Unix() + 600);
    StartGame();
    EXPECT_NEAR(UI_HQ_Prestige::CooldownLeft(), 1200, 2);
    Time::SetUnix(Time::Unix() - 86400);
    EXPECT_EQ(UI_HQ_Prestige::CooldownLeft(), 1800);
    Time::SetUnix(Time::Unix() + 600);
    EXPECT_NEAR(UI_HQ_Prestige::CooldownLeft(), 1200, 2) << "a clock set back does not hold it up";
    Tap("Menu/Arrow");
    Step(0.5);
    Tap("HQ/Window/Content/Prestige");
    Step(0.3);
    EXPECT_EQ(UI_HQ_Prestige::CooldownLeft(), 0);
}

TEST(StringsTest, CapitalsOfLatinAndCyrillicLetters)
{
    EXPECT_EQ(ToUpper("Prestige 2!"), "PRESTIGE 2!");
    EXPECT_EQ(ToUpper("Перерождение, эй"), "ПЕРЕРОЖДЕНИЕ, ЭЙ");
    EXPECT_EQ(ToUpper("旅立ち"), "旅立ち");
}

}
