#include "bench/RunningGame.h"
#include "engine/render/Gl.h"
#include "engine/render/Window.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/BoostDataContainer.h"
#include "game/economy/FacilitiesManager.h"
#include "game/economy/HQ_RuntimeData.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/economy/SpeechBubbleManager.h"
#include "game/player/IslandCopy.h"
#include "game/player/SaveRecords.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/progression/UI_AchievementsNew.h"
#include "game/progression/UI_DialogueScript.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/troops/ProjectileScript.h"
#include "game/troops/RareEventManager.h"
#include "game/troops/TroopDataManager.h"
#include "game/troops/TroopSpawner.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Transition_Interface.h"
#include "game/world/BuildingDataManager.h"
#include "game/world/MapManager.h"
#include "game/world/Tile_DataScript.h"
#include <benchmark/benchmark.h>
#include <filesystem>

namespace {

// Frames with their pictures. "quiet" is the time of all cores in those that other programs disturbed least.
void DrawFrames(benchmark::State& state, RunningGame& game, float turn = 0)
{
    constexpr int Settled = 400; // by then all that keeps still is known
    for (int frame = 0; frame < Settled; ++frame) {
        UI_Panel::Instance()->DestroyAllPanel(); // the day's gift would cover it
        game.Frame();
    }
    std::vector<double> times;
    for (auto _ : state) {
        double start = ProcessorTime();
        ZimzimCameraManager::Instance()->ChangeCameraRotation(turn);
        game.Frame();
        glFinish();
        times.push_back(ProcessorTime() - start);
    }
    std::ranges::sort(times);
    state.counters["quiet ms"] = times[times.size() / 10] * 1000;
}

// A full island that nobody touches.
void DrawIsland(benchmark::State& state)
{
    RunningGame game;
    RunningGame::PlaceTroops(50);
    if (!game.Show(int(state.range(0)), int(state.range(1))))
        return state.SkipWithError("no GL here");
    DrawFrames(state, game);
}
BENCHMARK(DrawIsland)
    ->Name("Game/Picture")
    ->Args({ 540, 960 })
    ->Args({ 1600, 900 })
    ->Args({ 2560, 1080 })
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

// What a store gets, with so many buildings and troops.
void CopyIsland(benchmark::State& state)
{
    RunningGame game;
    auto account = UserAccountManager::Instance();
    for (int i = 0; i < state.range(0) / 2; ++i) {
        account->AddPlacedBuilding(std::make_shared<BuildingCreatedData>(
            BuildingCreatedData { true, "BUILDING_SMOL_TREE_01", 0.1f * float(i), 0.1f, 1.7f, 60, i }));
        account->AddPlacedTroop(
            std::make_shared<TroopCreatedData>(TroopCreatedData { true, "ZIM_TROOP_SMOL_PANDA_01", i }));
    }
    account->SaveLocally();
    for (auto _ : state)
        benchmark::DoNotOptimize(IslandCopy::Write());
    state.counters["kB"] = double(IslandCopy::Write().size()) / 1000;
}
BENCHMARK(CopyIsland)->Name("Game/Copy")->Arg(2)->Arg(300)->Arg(10000)->Unit(benchmark::kMillisecond);

// The camera goes round the bare island, and round a grown one with speech bubbles.
void GoRoundIsland(benchmark::State& state)
{
    RunningGame game;
    if (state.range(0)) {
        game.Grow();
        for (int i = 0; i < 5; ++i)
            SpeechBubbleManager::Instance()->SpawnSpeechBubble();
    }
    if (!game.Show(540, 960))
        return state.SkipWithError("no GL here");
    DrawFrames(state, game, 0.5f);
}
BENCHMARK(GoRoundIsland)
    ->Name("Game/Picture/round the island")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(150)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

// The first look at a screen, with all that it loads, of a player who owns 200 kinds of things.
void LookAt(benchmark::State& state, void (*open)(UI_Transition_Interface&))
{
    RunningGame game;
    for (int i = 0; i < 100; ++i) {
        auto player = UserAccountManager::Instance();
        player->AddOwnedTroop(TroopDataManager::Instance()->m_UnlockData[size_t(i)].m_TechnicalName);
        player->AddOwnedBuilding(BuildingDataManager::Instance()->m_UnlockData[size_t(i)].m_TechnicalName);
    }
    for (auto _ : state) {
        open(*UI_Transition_Interface::Instance());
        game.Frame();
    }
}
using Openers = UI_Transition_Interface;
BENCHMARK_CAPTURE(
    LookAt, achievements, [](Openers& openers) { openers.LoadAchievement(int(AchievementTabEnum::ALL_TIME)); })
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LookAt, bag, [](Openers& openers) { openers.LoadInventory(); })
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LookAt, statistics, [](Openers& openers) { openers.LoadPlayerStats(); })
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

// The first look at the gem shop, from another tab of the menu: its longest frame, while pictures of models come one
// after the other.
void OpenGemShop(benchmark::State& state)
{
    RunningGame game;
    if (!game.Show(540, 960))
        return state.SkipWithError("no GL here");
    auto menu = UI_BottomSlidingPanel::Instance();
    menu->OnClickPanelArrow();
    for (int frame = 0; frame < 60; ++frame)
        game.Frame();
    glFinish();
    double longest = 0;
    for (auto _ : state) {
        double start = ProcessorTime();
        if (menu->m_SelectedIndex != UI_BottomSlidingPanel::GEM_SHOP)
            menu->OnClickCategoryBarButton(UI_BottomSlidingPanel::GEM_SHOP);
        game.Frame();
        glFinish();
        longest = std::max(longest, ProcessorTime() - start);
    }
    state.counters["longest ms"] = longest * 1000;
}
BENCHMARK(OpenGemShop)->Name("Game/Gem shop")->Iterations(60)->Unit(benchmark::kMillisecond)->UseRealTime();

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

// The greeting after a night away, as far as it is reckoning: every facility built, a boost running.
void PayTimeAway(benchmark::State& state)
{
    RunningGame game;
    auto account = UserAccountManager::Instance();
    for (int i = 0; i < int(account->m_UserData.m_AllFacilityData.size()); ++i) {
        account->SetFacilityLevel(200, i);
        FacilitiesManager::Instance()->ActivateFacility(i, false);
    }
    account->SetHQLevel(300);
    GlobalEvents::SendHQLevelChangedEvent();
    BoostDataContainer::Find(BoostType::BOOST_AUTOTAP)->ActivateBoost();
    ZimzimNumber sum;
    for (auto _ : state)
        sum += KoinsGenerationManager::Instance()->EarnedIn(7200);
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(PayTimeAway)->Name("Game/Time away")->Unit(benchmark::kMicrosecond);

// A hundred further levels of the HQ: what the menu asks for at every change of the Koins, and after a purchase.
void PriceLevels(benchmark::State& state)
{
    RunningGame game;
    auto hq = HQ_RuntimeData::Instance();
    int level = 300;
    for (auto _ : state)
        benchmark::DoNotOptimize(hq->GetUpgradeCost(level += int(state.range(0)), 100));
}
BENCHMARK(PriceLevels)->Name("Game/HQ price/levels since")->Arg(0)->Arg(1)->Iterations(5000);

// A frame of a raid without ships, towers and shots, and one with 10, 23 and 200 of them.
void FightPirates(benchmark::State& state)
{
    RunningGame game;
    auto raid = RareEventManager::Instance();
    for (int frame = 0; raid->GetRareEventState() != RareEventState::RARE_EVENT_STARTED && frame < 12000; ++frame) {
        game.Frame();
        if (auto dialogue = UI_DialogueScript::Speaking())
            dialogue->SkipDialogue();
    }
    bool isFull = state.range(0) > 0;
    auto templates = PrefabDataManager::Instance();
    auto& root = World::The().ActiveScene()->Root();
    auto place = [&](const Ref<SceneObject>& original, float angle, float distance) {
        auto object = root.AddCopy(*original);
        object->SetPosition({ distance * std::sin(angle), 1, distance * std::cos(angle) });
        return object;
    };
    for (int i = 0; isFull && i < 23; ++i)
        place(templates->GetBuildingPrefab("BUILD_ALL_DEFTOWER_ALL_01_1STAR"), float(i), 4);
    while (isFull && raid->m_PiratesList.size() < 10)
        raid->SpawnPirateEventTroop(raid->GetPirateSpawnCenter());
    game.Frame();
    int frames = 0;
    for (auto _ : state) {
        constexpr int Flight = 15, Burst = 60; // frames in which all fly, and in which they are over
        if (isFull && frames++ % Flight == 0) {
            state.PauseTiming();
            for (int i = 0; i < Burst; ++i)
                game.Frame();
            for (int i = 0; i < 200; ++i)
                place(templates->m_FXPirateCannonFire, float(i), 6);
            game.Frame();
            state.ResumeTiming();
        }
        game.Frame();
    }
}
BENCHMARK(FightPirates)->Name("Game/Frame/raid")->Arg(0)->Arg(1)->Iterations(300)->Unit(benchmark::kMicrosecond);

// A frame of an island with so many troops of all kinds, without its picture.
void MoveTroops(benchmark::State& state)
{
    RunningGame game;
    RunningGame::PlaceTroops(int(state.range(0)));
    for (int frame = 0; frame < 300; ++frame)
        game.Frame();
    for (auto _ : state)
        game.Frame();
}
BENCHMARK(MoveTroops)->Name("Game/Frame/troops")->Arg(0)->Arg(50)->Arg(500)->Unit(benchmark::kMicrosecond);

// What the start of the game takes longer for a full island, each troop of a kind of its own.
void RestoreTroops(benchmark::State& state)
{
    RunningGame game;
    for (auto _ : state)
        RunningGame::PlaceTroops(50);
}
BENCHMARK(RestoreTroops)->Name("Game/Restore 50 troops")->Iterations(1)->Unit(benchmark::kMillisecond);

// The same for 50 buildings, each of a kind of its own.
void RestoreBuildings(benchmark::State& state)
{
    RunningGame game;
    RunningGame::AddBuildings(50);
    for (auto _ : state)
        GlobalEvents::SendRepopulateAllBuildings();
}
BENCHMARK(RestoreBuildings)->Name("Game/Restore 50 buildings")->Iterations(1)->Unit(benchmark::kMillisecond);

}
