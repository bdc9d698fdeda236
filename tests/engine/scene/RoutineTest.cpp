#include "tests/engine/EngineTest.h"

namespace {

class Worker : public Component {
public:
    struct Released {
        Worker& worker;
        ~Released() { worker.m_Log += "~"; }
    };

    Routine WaitOfEachKind()
    {
        Released release { *this };
        m_Log += "a";
        co_await NextFrame();
        m_Log += "b";
        co_await Seconds(0.1);
        m_Log += "c";
        co_await Until([this] { return m_Ready; });
        m_Log += "d";
        m_Log += co_await Inner();
    }
    RoutineOf<std::string> Inner()
    {
        co_await NextFrame();
        m_Log += "e";
        co_return "f";
    }
    Routine HideSelf()
    {
        Released release { *this };
        Object().SetActive(false);
        m_Log += "hidden";
        co_await NextFrame();
        m_Log += "never";
    }
    Routine FailInside()
    {
        co_await Fail();
        m_Log += "never";
    }
    Routine Fail()
    {
        co_await NextFrame();
        throw std::runtime_error("lost");
    }
    Routine FailInACondition()
    {
        co_await Until([]() -> bool { throw std::runtime_error("unsure"); });
    }
    Routine EndOfThisFrame()
    {
        co_await EndOfFrame();
        m_Log += "end";
    }
    void Call() { m_Log += "call"; }

    RunningRoutine Run(Routine routine) { return Start(std::move(routine)); }
    void Later(double seconds) { CallLater<&Worker::Call>(seconds); }
    void NotLater() { CancelLater<&Worker::Call>(); }

    std::string m_Log;
    bool m_Ready = false;
};

class RoutineTest : public EngineTest {
protected:
    Worker& m_Worker = *LoadScene("Test { }").Root().AddChild("Worker")->Add<Worker>();
};

TEST_F(RoutineTest, EachWaitEndsInALaterFrame)
{
    auto running = m_Worker.Run(m_Worker.WaitOfEachKind());
    EXPECT_EQ(m_Worker.m_Log, "a");
    Step();
    EXPECT_EQ(m_Worker.m_Log, "ab");
    Time::SetSpeed(0);
    Step(1);
    EXPECT_EQ(m_Worker.m_Log, "ab"); // game time stands still
    Time::SetSpeed(1);
    Step(0.15);
    EXPECT_EQ(m_Worker.m_Log, "abc");
    m_Worker.m_Ready = true;
    Step();
    EXPECT_EQ(m_Worker.m_Log, "abcd");
    Step();
    EXPECT_EQ(m_Worker.m_Log, "abcdef~");
    EXPECT_TRUE(running.IsDone());
}

TEST_F(RoutineTest, HidingEndsARoutineAtItsWaitAlsoFromInside)
{
    m_Worker.Run(m_Worker.HideSelf());
    EXPECT_EQ(m_Worker.m_Log, "hidden~");
    m_Worker.Object().SetActive(true);
    m_Worker.m_Log.clear();
    m_Worker.Run(m_Worker.WaitOfEachKind());
    m_Worker.SetEnabled(false); // only hiding counts
    Step();
    EXPECT_EQ(m_Worker.m_Log, "ab");
    m_Worker.Object().SetActive(false);
    EXPECT_EQ(m_Worker.m_Log, "ab~");
}

TEST_F(RoutineTest, AFaultEndsTheRoutineAndItsCallersOnly)
{
    auto running = m_Worker.Run(m_Worker.FailInside());
    auto other = m_Worker.Run(m_Worker.EndOfThisFrame());
    m_Worker.Run(m_Worker.FailInACondition());
    Step(0.1);
    EXPECT_TRUE(running.IsDone());
    EXPECT_EQ(m_Worker.m_Log, "end");
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("lost"), testing::HasSubstr("unsure")));
}

TEST_F(RoutineTest, DelayedCallsOutliveHidingButNotTheirOwner)
{
    m_Worker.Later(0.05);
    m_Worker.Later(0.05);
    m_Worker.Object().SetActive(false);
    Step(0.1);
    EXPECT_EQ(m_Worker.m_Log, "callcall");
    m_Worker.Later(0.05);
    m_Worker.NotLater();
    Step(0.1);
    EXPECT_EQ(m_Worker.m_Log, "callcall");
    m_Worker.Later(0.05);
    m_Worker.Object().Destroy();
    Step(0.1); // nothing is called on what is gone
}

}
