#include "engine/render/Window.h"
#include "engine/ui/Input.h"
#include "game/core/Global_TransitionManager.h"
#include "game/online/OrlundSDKManager.h"
#include "tests/GameTest.h"

namespace {

std::string SentSessions()
{
    std::string names;
    for (const auto& event : Services::The().analytics.Sent())
        if (event.name.starts_with("session_"))
            names += event.name.substr(8) + " ";
    return names;
}

TEST_F(GameTest, TurningAwayAndMinimisingIsOneInterruptionAndARestartNone)
{
    using Kind = WindowEvent::Kind;
    EXPECT_EQ(SentSessions(), "start ");
    m_Engine->Take({ .kind = Kind::Unfocused });
    Step(1);
    Leave();
    Return(10);
    m_Engine->Take({ .kind = Kind::Focused });
    Step(1);
    EXPECT_EQ(SentSessions(), "start interrupt return ");
    Global_TransitionManager::Instance()->LoadLoadingScene();
    Step(5);
    EXPECT_EQ(SentSessions(), "start interrupt return ");
    Leave(); // hidden before it loses the focus
    EXPECT_EQ(SentSessions(), "start interrupt return interrupt ");
    Return(10);
    m_Engine->Quit();
    Frame();
    EXPECT_EQ(SentSessions(), "start interrupt return interrupt return interrupt ");
}

class PublisherPageTest : public GameTest {
    void SetUp() override {}
};

TEST_F(PublisherPageTest, AFailedLoginFreesTheButton)
{
    m_FirstScene = "DevPublisher";
    StartProgram();
    SetClock("12/03/2026 12:00:00"); // an event is on
    Step(1);
    EXPECT_EQ(TextOf("Panel/Login"), "Logout");
    EXPECT_TRUE(IsShown("Panel/Event/Banner"));
    Tap("Panel/Login");
    Step(0.5);
    EXPECT_FALSE(OrlundSDKManager::isLogin());
    EXPECT_TRUE(IsShown("Panel/LoginBanner"));
    Services::The().publisher.m_Conduct = Conduct::Refuse;
    Tap("Panel/Login");
    Step(0.5);
    EXPECT_EQ(TextOf("Panel/Login"), "Login");
    Services::The().publisher.m_Conduct = Conduct::Answer;
    Tap("Panel/LoginBanner");
    Step(0.5);
    EXPECT_EQ(TextOf("Panel/Login"), "Logout");
}

}
