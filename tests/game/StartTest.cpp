#include "engine/scene/World.h"
#include "game/core/GlobalEvents.h"
#include <gtest/gtest.h>

TEST(StartTest, TheLoadingScreenLeadsIntoTheMainScene)
{
    World world;
    std::vector<float> progress;
    GlobalEvents::OnLoadingProgressUpdated.Add(Callback<float>([&](float part) { progress.push_back(part); }));
    world.Load("LoadingScreen");
    for (int i = 0; i < 10; ++i)
        world.Frame(1 / 30.0f);
    EXPECT_TRUE(world.FindScene("MainScene"));
    ASSERT_GT(progress.size(), 1u);
    EXPECT_EQ(progress.back(), 1);
    EXPECT_LT(progress[progress.size() - 2], 0.9f);
}
