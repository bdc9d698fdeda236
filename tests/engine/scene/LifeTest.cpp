#include "tests/engine/EngineTest.h"

namespace {

std::vector<std::string> s_Diary;

// Writes down what happens to it.
class Diarist : public Component {
public:
    Fields Bound() override { return { OPTIONAL(m_Friend), FIELD(m_Leaves) }; }

    Ref<SceneObject> m_Friend;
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

TEST_F(LifeTest, BelowAHiddenParentNothingWakes)
{
    Scene& scene = LoadScene("Test { Hidden { + Object { active: false } Child { + Diarist {} } } }");
    Step();
    EXPECT_THAT(TakeDiary(), ElementsAre());
    scene.Root().Find("Hidden")->SetActive(true);
    EXPECT_THAT(TakeDiary(), ElementsAre("Child awakes", "Child enabled"));
}

}
