#include "game/presentation/LODManager.h"
#include "tests/engine/EngineTest.h"

namespace {

class LODTest : public EngineTest {
protected:
    SceneObject& Load(int count, const std::string& settings = "")
    {
        std::string objects;
        for (int i = 0; i < count; ++i)
            objects += fmt::format("House{} {{ + LODController {{ m_LowLOD: [ Smoke ] m_MedLOD: [ Knob ] {} }} "
                                   "Smoke {{ }} Knob {{ }} }}\n",
                i, settings);
        auto& root = LoadScene("Test { Manager { + LODManager { } } Eye { + Camera { } }\n" + objects + "}").Root();
        Step(0.1); // the camera is found
        return root;
    }
    // What House0 shows.
    static std::string Shown(SceneObject& root)
    {
        std::string all;
        for (const char* detail : { "Smoke", "Knob" })
            if (root.Find("House0")->Find(detail)->IsShown())
                all += detail;
        return all;
    }
};

TEST_F(LODTest, DetailsComeAndGoWithTheDistance)
{
    auto& root = Load(1, "m_Threshold: -2");
    std::pair<float, const char*> walk[] = { { 3, "SmokeKnob" }, { 4.1f, "Smoke" }, { 3.9f, "Smoke" }, // holds
        { 3.7f, "SmokeKnob" }, { 12, "" }, { 9.95f, "" }, { 9.8f, "Smoke" }, { 12, "" }, { 3, "SmokeKnob" } };
    for (auto [distance, shown] : walk) {
        root.Find("Eye")->SetPosition({ 0, distance, 0 });
        Step();
        EXPECT_EQ(Shown(root), shown) << distance;
    }
}

TEST_F(LODTest, TenAFrameTakeTurnsAndMayLeaveMeanwhile)
{
    auto& root = Load(25);
    root.Find("Eye")->SetPosition({ 0, 50, 0 });
    auto low = [&] {
        int count = 0;
        for (const auto& controller : m_World->FindAll<LODController>())
            count += controller->m_State == LODState::LOW;
        return count;
    };
    for (int expected : { 10, 20, 25 }) {
        Step();
        EXPECT_EQ(low(), expected);
    }

    // The first one's details hold all the others.
    root.Find("Eye")->SetPosition({ 0, 0, 0 });
    for (int i = 0; i < 3; ++i)
        Step();
    for (int i = 1; i < 25; ++i)
        root.Find(fmt::format("House{}", i))->SetParent(root.Find("House0")->Find("Smoke"));
    root.Find("Eye")->SetPosition({ 0, 50, 0 });
    for (int i = 0; i < 3; ++i)
        Step();
    EXPECT_EQ(LODManager::Instance()->m_ActiveControllers.size(), 1u);
}

}
