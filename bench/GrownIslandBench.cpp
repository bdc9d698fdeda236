#include "bench/RunningGame.h"
#include "engine/ui/Input.h"
#include "engine/ui/Rect.h"
#include "game/economy/PrestigeSequence_Controller.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/progression/UI_AchievementsNew.h"
#include "game/progression/UI_DialogueScript.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/screens/UI_PrestigeInfo.h"
#include "game/shop/UI_RealSeasonalShop.h"
#include "game/troops/RareEventManager.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Transition_Interface.h"
#include <benchmark/benchmark.h>
#include <ctime>
#include <fstream>

namespace {

double MainThreadTime() // in seconds
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

double MemoryInUse() // in MiB
{
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmRSS:"))
            return std::stod(line.substr(6)) / 1024;
    return 0;
}

// The longest frame of a moment that begins with a press of the player's, in milliseconds.
double LongestFrame(RunningGame& game, auto press, auto isOver)
{
    constexpr int Most = 2000;
    double longest = 0;
    for (int frame = 0; frame < Most && !isOver(frame); ++frame) {
        double start = MainThreadTime();
        if (frame == 0)
            press();
        if (auto dialogue = UI_DialogueScript::Speaking())
            dialogue->SkipDialogue();
        game.Frame();
        longest = std::max(longest, MainThreadTime() - start);
    }
    return longest * 1000;
}

void CloseScreens(RunningGame& game)
{
    UI_Panel::Instance()->DestroyAllPanel();
    for (int frame = 0; frame < 15; ++frame)
        game.Frame();
}

// What all cores do for the picture of an island that nobody touches, as a share of one.
double ShareOfACore(RunningGame& game)
{
    constexpr int Settled = 400, Frames = 120; // by then all that keeps still is known, and no raid has come yet
    for (int frame = 0; frame < Settled; ++frame)
        game.Frame();
    double start = ProcessorTime();
    for (int frame = 0; frame < Frames; ++frame)
        game.Frame();
    return (ProcessorTime() - start) / Frames * 30;
}

void OpenEveryScreen(RunningGame& game)
{
    auto openers = UI_Transition_Interface::Instance();
    auto panel = UI_Panel::Instance();
    auto menu = UI_BottomSlidingPanel::Instance();
    const std::function<void()> screens[] = {
        [&] { openers->LoadSettings(); },
        [&] { openers->LoadInventory(); },
        [&] { openers->LoadMail(); },
        [&] { openers->LoadPlayerStats(); },
        [&] { openers->LoadCalendarRewards(); },
        [&] { openers->LoadAchievement(int(AchievementTabEnum::DAILY)); },
        [&] { openers->LoadAchievement(int(AchievementTabEnum::ALL_TIME)); },
        [&] { panel->Open<UI_RealSeasonalShop>(); },
        [&] { panel->Open<UI_PrestigeInfo>(); },
    };
    constexpr int Look = 60; // frames
    for (const auto& open : screens) {
        open();
        for (int frame = 0; frame < Look; ++frame)
            game.Frame();
        CloseScreens(game);
    }
    menu->OnClickPanelArrow();
    for (int tab = UI_BottomSlidingPanel::HQ; tab <= UI_BottomSlidingPanel::SPARK_SHOP; ++tab) {
        if (menu->m_SelectedIndex != tab)
            menu->OnClickCategoryBarButton(tab);
        for (int frame = 0; frame < Look; ++frame)
            game.Frame();
    }
    menu->OnClickPanelArrow();
}

// What the game costs one who has played on for months: the processor while he only looks, the longest frames of its
// great moments on the main thread, and its memory. Only the first look at a thing is slow, and memory that is taken
// once stays: run it by itself, and take the least of several runs.
void PlayOn(benchmark::State& state)
{
    RunningGame game;
    PlayerPreferenceInterface::Instance()->SetNumberOfPrestigeDone(1);
    PlayerPreference::SetPirateRareSpawnEncountersCompleted(3);
    game.Grow();
    if (!game.Show(540, 960))
        return state.SkipWithError("no GL here");
    auto nothing = [] {};
    auto second = [](int frame) { return frame == 30; };
    auto raidIs = [](RareEventState state) {
        return [state](int) { return RareEventManager::Instance()->GetRareEventState() == state; };
    };
    auto panel = UI_Panel::Instance();
    auto& row = state.counters;
    for (auto _ : state) {
        CloseScreens(game);
        row["mail ms"] = LongestFrame(game, [] { UI_Transition_Interface::Instance()->LoadMail(); }, second);
        CloseScreens(game);
        row["shop ms"] = LongestFrame(game, [&] { panel->Open<UI_RealSeasonalShop>(); }, second);
        CloseScreens(game);
        row["untouched %"] = ShareOfACore(game) * 100;
        row["raid ms"] = LongestFrame(game, nothing, raidIs(RareEventState::RARE_EVENT_STARTED));
        row["ships ms"] = LongestFrame(game, nothing, [](int frame) { return frame == 150; });
        OpenEveryScreen(game);
        row["MiB"] = MemoryInUse();
        UserAccountManager::Instance()->SetHQLevel(411); // the least for a prestige
        auto info = panel->Open<UI_PrestigeInfo>();
        for (int frame = 0; frame < 30; ++frame)
            game.Frame();
        auto film = [] { return PrestigeSequence_Controller::HasInstance(); };
        row["prestige ms"] = LongestFrame(
            game, [&] { Input::Tap(Rect::Of(*info->Object().Find("Prestige"))->ScreenArea().Middle()); },
            [&](int frame) { return frame > 30 && !film(); });
    }
}
BENCHMARK(PlayOn)->Name("Grown island")->Iterations(1)->Unit(benchmark::kMillisecond);

}
