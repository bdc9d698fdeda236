/*
 * Times the scene world without opening a window: a frame over ten thousand objects, the raising
 * of an event and the copying of a tree of objects. Each benchmark builds a Stage of its own
 * before its timed loop. The operators at the end replace the global ones, so s_Allocations counts
 * plain new throughout the program, and the frame benchmark reports it.
 */
#include "engine/scene/World.h"
#include <benchmark/benchmark.h>
#include <cstdlib>

namespace {

int s_Allocations = 0;

class Ticker : public Component {
public:
    Event<int> m_Event;
    int m_Total = 0;

    void Hear(int number) { m_Total += number; }

private:
    Fields Bound() override { return { FIELD(m_Total), OPTIONAL(m_Target), FIELD(m_Text) }; }
    void OnUpdate() override { ++m_Total; }

    Ref<SceneObject> m_Target;
    std::string m_Text;
};

// A world with one empty scene.
struct Stage {
    Stage() { scene = world.SurvivorScene().Root().AddChild("Stage"); }
    World world;
    Ref<SceneObject> scene;
};

void TenThousandObjects(benchmark::State& state)
{
    Stage stage;
    for (int i = 0; i < 100; ++i) {
        auto group = stage.scene->AddChild("Group");
        for (int k = 0; k < 100; ++k)
            group->AddChild("Object")->Add<Ticker>();
    }
    stage.world.Frame(1 / 30.0f);
    // Building the objects and running the first frame allocate too, and are left out here. The
    // counter is a sum over all timed frames, not a mean.
    s_Allocations = 0;
    for (auto _ : state)
        stage.world.Frame(1 / 30.0f);
    state.counters["allocations"] = s_Allocations;
}
BENCHMARK(TenThousandObjects)->Name("Engine/Frame/10000 objects")->Unit(benchmark::kMillisecond);

void RaiseToTwenty(benchmark::State& state)
{
    Stage stage;
    auto ticker = stage.scene->Add<Ticker>();
    for (int i = 0; i < 20; ++i)
        ticker->m_Event.Add(To<&Ticker::Hear>(ticker.Get()));
    for (auto _ : state)
        ticker->m_Event.Raise(1);
}
BENCHMARK(RaiseToTwenty)->Name("Engine/Raise/20 listeners");

void CreateScreen(benchmark::State& state)
{
    Stage stage;
    auto original = stage.scene->AddChild("Screen");
    for (int i = 0; i < 299; ++i) {
        // The first 30 widgets hang on the screen itself, the other 269 below those: widget 30
        // goes under child 0, widget 298 under child 28.
        auto parent = i < 30 ? original : original->Child(i % 30);
        auto object = parent->AddChild("Widget");
        object->Add<Ticker>();
        object->Add<Ticker>();
    }
    for (auto _ : state) {
        auto screen = stage.scene->AddCopy(*original);
        state.PauseTiming();
        // The copy is removed while the clock stands, so that only AddCopy is timed.
        screen->Destroy();
        stage.world.Frame(1 / 30.0f);
        state.ResumeTiming();
    }
}
BENCHMARK(CreateScreen)->Name("Engine/Create/300 objects")->Unit(benchmark::kMillisecond);

}

void* operator new(size_t size)
{
    ++s_Allocations;
    if (void* memory = malloc(size))
        return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept
{
    free(memory);
}
void operator delete(void* memory, size_t) noexcept
{
    free(memory);
}
