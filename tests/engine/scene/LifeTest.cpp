#include "tests/engine/EngineTest.h"

namespace {

std::vector<std::string> s_Diary;

// Writes down what happens to it.
class Diarist : public Component {
public:
    Fields Bound() override { return { FIELD(m_Leaves) }; }

    bool m_Leaves = false;

private:
    void Note(std::string_view what) { s_Diary.push_back(Object().Name() + " " + std::string(what)); }
    void OnAwake() override
    {
        Note("awakes");
        if (m_Leaves)
            Object().Destroy();
    }
    void OnEnable() override { Note("enabled"); }
    void OnStart() override { Note("starts"); }
    void OnResume() override { Note("resumed"); }
    void OnFixedUpdate() override { Note("fixed"); }
    void OnUpdate() override { Note("updates"); }
    void OnAnimate() override { Note("animates"); }
    void OnLateUpdate() override { Note("late"); }
    void OnDisable() override { Note("disabled"); }
    void OnDestroy() override { Note("destroyed"); }
};
COMPONENT(Diarist);

// Its last words: it removes its neighbours, and asks others that leave, too, for things to come.
class Leaver : public Component {
public:
    static inline Event<> s_Hub;
    static inline std::vector<Ref<Leaver>> s_All;

    void Plan()
    {
        ListenForLife<&Leaver::Plan>(s_Hub);
        CallLater<&Leaver::Plan>(0.01);
        Start(Wait());
    }
    Routine Wait() { co_await NextFrame(); }

private:
    void OnAwake() override { s_All.push_back(this); }
    void OnDestroy() override
    {
        s_Diary.push_back(Object().Name());
        for (auto& neighbour : Object().GetAll<Leaver>())
            neighbour->Destroy();
        for (auto& leaver : s_All)
            leaver->Plan();
        s_All[0]->Object().AddChild("Late")->Add<Leaver>()->Plan();
    }
};
COMPONENT(Leaver);

std::vector<std::string> TakeDiary()
{
    return std::exchange(s_Diary, {});
}
using testing::ElementsAre;

class LifeTest : public EngineTest {};

TEST_F(LifeTest, OneWholeLifeOfTwoNestedObjects)
{
    Scene& scene = LoadScene("Test { Outer { + Diarist {} Inner { + Diarist {} } } }");
    EXPECT_THAT(TakeDiary(), ElementsAre("Outer awakes", "Outer enabled", "Inner awakes", "Inner enabled"));
    m_World->Frame(Time::FixedStep);
    EXPECT_THAT(TakeDiary(),
        ElementsAre("Outer starts", "Outer resumed", "Inner starts", "Inner resumed", "Outer fixed", "Inner fixed",
            "Outer updates", "Inner updates", "Outer animates", "Inner animates", "Outer late", "Inner late"));

    Ref<SceneObject> outer = scene.Root().Find("Outer"), inner = outer->Find("Inner");
    inner->SetActive(false);
    outer->SetActive(false);
    outer->SetActive(true);
    EXPECT_THAT(TakeDiary(), ElementsAre("Inner disabled", "Outer disabled", "Outer enabled"));
    inner->SetActive(true);
    EXPECT_THAT(TakeDiary(), ElementsAre("Inner enabled"));

    outer->Destroy();
    outer->Destroy();
    EXPECT_TRUE(inner->IsDestroyed());
    EXPECT_EQ(scene.Root().Find("Outer/Inner"), inner.Get());
    EXPECT_THAT(TakeDiary(), ElementsAre());
    m_World->Frame(Time::FixedStep); // enabled in the frame before: updated once more, then gone
    EXPECT_THAT(TakeDiary(),
        ElementsAre("Outer fixed", "Inner fixed", "Outer updates", "Inner updates", "Outer animates", "Inner animates",
            "Outer late", "Inner late", "Outer disabled", "Inner disabled", "Outer destroyed", "Inner destroyed"));
    EXPECT_FALSE(outer);
    EXPECT_THROW(inner->Name(), DeadReference);
}

TEST_F(LifeTest, WhatLeavesWhileItWakesIsNeitherEnabledNorStarted)
{
    LoadScene("Test { Brief { + Diarist { m_Leaves: true } } }");
    Step();
    EXPECT_THAT(TakeDiary(), ElementsAre("Brief awakes", "Brief destroyed"));
}

TEST_F(LifeTest, WhatLeavesEndsOnceAndLeavesNothingBehindWhateverItsLastWordsAre)
{
    Scene& scene = LoadScene("Test { A { + Leaver {} } B { + Leaver {} + Leaver {} + Leaver {} } }");
    scene.Root().Find("A")->Destroy();
    scene.Root().Find("B")->Destroy();
    Step(0.2);
    EXPECT_THAT(TakeDiary(), ElementsAre("A", "B", "B", "B"));
    EXPECT_FALSE(Leaver::s_Hub.HasListeners());
    Leaver::s_All.clear();
}

TEST_F(LifeTest, BelowAHiddenParentNothingWakes)
{
    Scene& scene = LoadScene("Test { Hidden { + Object { active: false } Child { + Diarist {} } } }");
    Step();
    EXPECT_THAT(TakeDiary(), ElementsAre());
    scene.Root().Find("Hidden")->SetActive(true);
    EXPECT_THAT(TakeDiary(), ElementsAre("Child awakes", "Child enabled"));
}

}
