#include "tests/GameTest.h"

namespace {

class StartTest : public GameTest {
    void SetUp() override {}
};

TEST_F(StartTest, TheLoadingScreenLeadsIntoTheMainScene)
{
    std::vector<float> progress;
    Callback<float> note([&](float part) { progress.push_back(part); });
    GlobalEvents::OnLoadingProgressUpdated.Add(note);
    StartGame();
    GlobalEvents::OnLoadingProgressUpdated.Remove(note);
    ASSERT_GT(progress.size(), 1u);
    EXPECT_EQ(progress.back(), 1);
    EXPECT_LT(progress[progress.size() - 2], 0.9f);
    Step();
    EXPECT_FALSE(m_Engine->m_World.FindScene("LoadingScreen"));
}

}
