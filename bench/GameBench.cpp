#include "engine/Engine.h"
#include "game/core/GlobalEvents.h"
#include <benchmark/benchmark.h>
#include <filesystem>

namespace {

// The whole game without a window, in its main scene.
class RunningGame {
public:
    RunningGame()
    {
        Services::The().device.m_IsOnline = [] { return false; };
        Services::The().preferences.SetInt("privacy_policy_read", 1);
        bool ready = false;
        Callback<> done([&] { ready = true; });
        GlobalEvents::OnLoadSceneDataComplete.Add(done);
        for (int frame = 0; !ready && frame < 500; ++frame)
            Frame();
        GlobalEvents::OnLoadSceneDataComplete.Remove(done);
    }
    ~RunningGame() { std::filesystem::remove_all(m_Folder); }
    void Frame() { m_Engine.Frame(1 / 30.0f); }

private:
    std::filesystem::path m_Folder = std::filesystem::temp_directory_path() / "zimzim-bench";
    Engine m_Engine { { .folders = { .data = m_Folder / "data", .settings = m_Folder / "settings" } } };
};

// What a frame costs in which so many taps count towards achievements and the day's tasks.
void CountTaps(benchmark::State& state)
{
    RunningGame game;
    for (auto _ : state) {
        for (int tap = 0; tap < state.range(0); ++tap) {
            GlobalEvents::SendAchievementProgressEvent("TAP_MANUAL", 1);
            GlobalEvents::SendDailyAchievementProgressEvent("DAILYQUEST_001");
        }
        game.Frame();
    }
}
BENCHMARK(CountTaps)->Name("Game/Frame/taps counted")->Arg(0)->Arg(1)->Arg(100)->Unit(benchmark::kMicrosecond);

}
