#include "tests/engine/EngineTest.h"

namespace {

// Counts how many of it are alive, and keeps a routine and a delayed call going.
class Resident : public Component {
public:
    Resident() { ++s_Alive; }
    ~Resident() override { --s_Alive; }
    static inline int s_Alive = 0, s_Awake = 0;
    static inline Event<> s_Hub;

private:
    void OnAwake() override
    {
        ++s_Awake;
        ListenForLife<&Resident::Nothing>(s_Hub);
    }
    void OnStart() override
    {
        Start(Forever());
        CallLater<&Resident::Nothing>(1000);
    }
    void OnDestroy() override { --s_Awake; }
    Routine Forever()
    {
        while (true)
            co_await NextFrame();
    }
    void Nothing() {}
};
COMPONENT(Resident);

class SceneTest : public EngineTest {
protected:
    SceneTest()
    {
        Write("Scenes/Boot.scene", "Boot { A { + Resident {} } Kept { + Resident {} } }");
        Write("Scenes/Main.scene", "Main { B { + Resident {} } }");
    }
};

TEST_F(SceneTest, AHeldSceneStopsAtNineTenthsAndNothingInItWakes)
{
    m_World->Load("Boot");
    Step();
    SceneLoad main = m_World->Load("Main", { .beside = true, .held = true });
    EXPECT_EQ(main.Progress(), 0);
    Step(1);
    EXPECT_FLOAT_EQ(main.Progress(), 0.9f);
    EXPECT_EQ(Resident::s_Awake, 2);
    main.Activate();
    EXPECT_FALSE(main.IsDone());
    Step();
    EXPECT_TRUE(main.IsDone());
    EXPECT_EQ(Resident::s_Awake, 3);
    m_World->Unload("Boot");
    m_World->SetActiveScene("Main");
    Step();
    EXPECT_EQ(Resident::s_Awake, 1);
    EXPECT_EQ(m_World->ActiveScene()->Name(), "Main");
}

TEST_F(SceneTest, TenRestartsLeaveNothingBehind)
{
    m_World->Load("Boot");
    Step();
    m_World->FindScene("Boot")->Root().Find("Kept")->SurviveScenes();
    for (int i = 0; i < 10; ++i) {
        m_World->Load(i % 2 ? "Boot" : "Main");
        Step(0.1);
    }
    EXPECT_EQ(Resident::s_Alive, 3); // A, Kept and the one that survived
    m_World = nullptr;
    EXPECT_EQ(Resident::s_Alive, 0);
    EXPECT_FALSE(Resident::s_Hub.HasListeners());
}

TEST_F(SceneTest, AMissingSceneLeavesTheOldOne)
{
    m_World->Load("Boot");
    Step();
    SceneLoad none = m_World->Load("None");
    Step();
    EXPECT_TRUE(none.IsDone());
    EXPECT_TRUE(m_World->FindScene("Boot"));
    EXPECT_EQ(TakeErrors().size(), 1u);
}

}
