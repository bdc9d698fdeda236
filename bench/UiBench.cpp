/*
 * Times a frame of the user interface on a page of widgets in three cases: nothing changes, ten
 * texts change, all texts change. Page opens the window, loads the widgets and runs two frames
 * before any timing; the benchmarks then alter its texts and call Frame, which reaches Ui::Draw
 * through the world's picture hook.
 */
#include "engine/render/Window.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include <benchmark/benchmark.h>

namespace {

// The page of all widgets, about as much as a full HUD with an open menu, in a window that nobody sees.
struct Page {
    Page()
    {
        std::string error;
        window = Window::Open({ .width = 540, .height = 960, .offscreen = true }, error);
        Screen::SetWindow(540, 960);
        Ui::Attach(world);
        // The hook keeps a pointer to this Page, so a Page must stay where it was made. If no
        // window could be opened, frames run without Ui::Draw.
        world.m_Hooks.picture = [this] {
            if (window)
                Ui::Draw();
        };
        world.Load("DevWidgets");
        Frame();
        Frame();
        texts = world.FindAll<Text>();
    }
    // This body runs while the window still exists. It is the first member, and so the last to be
    // destroyed, after the world.
    ~Page() { Ui::LoseGraphics(); }
    void Frame()
    {
        Input::NextFrame();
        world.Frame(1 / 30.0f);
    }

    std::unique_ptr<Window> window;
    World world;
    std::vector<Ref<Text>> texts;
};

void Untouched(benchmark::State& state)
{
    Page page;
    for (auto _ : state)
        page.Frame();
    state.counters["texts"] = double(page.texts.size());
}
BENCHMARK(Untouched)->Name("Ui/Frame/untouched")->Unit(benchmark::kMicrosecond);

void TenCounters(benchmark::State& state)
{
    Page page;
    int number = 1000;
    for (auto _ : state) {
        // Each text gets a new number in every frame: the first one shows 1001, then 1011. The
        // page must have at least ten texts.
        for (size_t i = 0; i < 10; ++i)
            page.texts[i]->SetText(++number);
        page.Frame();
    }
}
BENCHMARK(TenCounters)->Name("Ui/Frame/ten numbers change")->Unit(benchmark::kMicrosecond);

void AllTexts(benchmark::State& state)
{
    Page page;
    std::vector<std::string> written;
    for (auto& text : page.texts)
        written.push_back(text->GetText());
    bool dotted = false;
    for (auto _ : state) {
        // Starts with the dot, as the texts already stand there without it. From then on "Play."
        // and "Play" would take turns, so that no SetText repeats what is there.
        dotted = !dotted;
        for (size_t i = 0; i < written.size(); ++i)
            page.texts[i]->SetText(dotted ? written[i] + "." : written[i]);
        page.Frame();
    }
}
BENCHMARK(AllTexts)->Name("Ui/Frame/all texts change")->Unit(benchmark::kMicrosecond);

}
