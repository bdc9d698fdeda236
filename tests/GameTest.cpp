#include "tests/GameTest.h"
#include "engine/base/Random.h"
#include "engine/render/Window.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/TimeUtility.h"
#include "game/player/UserAccountManager.h"
#include "game/ui/UI_Panel.h"

GameTest::GameTest()
    : m_Folder(std::filesystem::temp_directory_path() / fmt::format("zimzim-game-{}", getpid()))
{
    std::filesystem::remove_all(m_Folder);
    ::Random::Seed(1);
    SetClock("05/21/2019 12:00:00");
}

GameTest::~GameTest()
{
    m_Engine = nullptr;
    m_Window = nullptr;
    Screen::SetWindow(1080, 1920);
    std::filesystem::remove_all(m_Folder);
    Time::SetUnix(-1);
}

// ---- The program

void GameTest::StartProgram()
{
    m_Engine = nullptr;
    Assets::Clear(); // a new process reads its files anew
    m_Engine = std::make_unique<Engine>(EngineOptions {
        .folders = { .data = m_Folder / "data", .settings = m_Folder / "settings" }, .firstScene = m_FirstScene });
    Services::The().device.m_IsOnline = [] { return false; };
    Services::The().device.m_PictureFolder = m_Folder / "pictures";
    if (m_Window)
        m_Engine->ShowIn(m_Window);
}

void GameTest::StartGame()
{
    StartProgram();
    Services::The().preferences.SetInt("privacy_policy_read", 1);
    if (!Services::The().preferences.Has("start_tutorial")) {
        Services::The().preferences.SetInt("start_tutorial", m_FirstTutorialStage);
        if (m_HasReadPatchNotes)
            Services::The().preferences.SetText("viewedPatchNotes", Device::Version);
    }
    if (m_HasTodaysGift)
        Services::The().preferences.SetText(
            "local_lastCollectedCalendarDate", TimeUtility::GetUnixTimeStampToDate(Time::Unix(), 0));
    bool ready = false;
    Callback<> done([&] { ready = true; });
    GlobalEvents::OnLoadSceneDataComplete.Add(done);
    constexpr double Longest = 15;
    for (double time = 0; !ready && time < Longest; time += 1 / 30.0)
        Frame();
    GlobalEvents::OnLoadSceneDataComplete.Remove(done);
    ASSERT_TRUE(ready) << "the main scene never came";
    Step(0.1);
}

void GameTest::Quit()
{
    m_Engine->Quit();
    Frame();
    EXPECT_TRUE(m_Engine->HasEnded());
    m_Engine->SendWhatIsLeft(2);
    m_Engine = nullptr;
}

void GameTest::Kill()
{
    m_Engine->m_Services.disk.Kill();
    m_Engine = nullptr;
}

// ---- Time

void GameTest::Step(double seconds)
{
    for (double left = seconds; left > 1e-6; left -= 1 / 30.0)
        Frame();
}

void GameTest::Wait(double seconds)
{
    for (double left = seconds; left > 0; left -= 0.1) {
        Services::The().disk.Wait();
        Step(0.1);
    }
}

void GameTest::SetClock(const std::string& localTime, const char* zone)
{
    setenv("TZ", zone, 1);
    tzset();
    Time::SetUnix(TimeUtility::GetCurrentUnixTimestampByDateTime(localTime));
}

// ---- The player's hands

void GameTest::Tap(Vector2 position)
{
    Input::Tap(position);
    Step(0.1);
}

void GameTest::Tap(std::string_view path)
{
    auto rect = Find<Rect>(path);
    ASSERT_TRUE(rect) << "nothing to tap at " << path;
    ASSERT_TRUE(rect->Object().IsShown()) << path << " is hidden";
    Tap(rect->ScreenArea().Middle());
}

void GameTest::DoubleClick(std::string_view path, double pause)
{
    Vector2 position = Find<Rect>(path)->ScreenArea().Middle();
    Tap(position);
    Step(pause - 0.1);
    Tap(position); // whatever lies there by then
}

void GameTest::Drag(Vector2 from, Vector2 to)
{
    Input::Press(from);
    Frame();
    Input::Move(to);
    Frame();
    Input::Release();
    Frame();
}

void GameTest::OpenPrestige()
{
    UserAccountManager::Instance()->SetHQLevel(411);
    GlobalEvents::SendHQLevelChangedEvent();
    Step(0.5);
    Tap("Menu/Arrow");
    Step(0.5);
    Tap("HQ/Window/Content/Prestige");
    Step(0.3);
}

void GameTest::PressBackKey()
{
    Input::PressKey(Input::BackKey);
    Frame();
    Input::ReleaseKey(Input::BackKey);
    Frame();
}

void GameTest::SetWindow(int width, int height)
{
    Screen::SetWindow(width, height);
    Step(0.1);
}

void GameTest::Leave()
{
    m_Engine->Take({ .kind = WindowEvent::Kind::Hidden });
    Frame();
}

void GameTest::Return(double secondsLater)
{
    Time::SetUnix(Time::Unix() + secondsLater);
    m_Engine->Take({ .kind = WindowEvent::Kind::Shown });
    Frame();
}

// ---- What he sees

namespace {
void Search(SceneObject& below, std::string_view path, Ref<SceneObject>& hidden, Ref<SceneObject>& shown)
{
    if (SceneObject* found = below.Find(path)) {
        auto& place = found->IsShown() ? shown : hidden;
        if (!place)
            place = found;
    }
    for (int i = 0; i < below.ChildCount() && !shown; ++i)
        Search(*below.Child(i), path, hidden, shown);
}
}

Ref<SceneObject> GameTest::Find(std::string_view path) const
{
    Ref<SceneObject> hidden, shown;
    for (const auto& scene : m_Engine->m_World.Scenes())
        Search(scene->Root(), path, hidden, shown);
    Search(m_Engine->m_World.SurvivorScene().Root(), path, hidden, shown);
    return shown ? shown : hidden;
}

bool GameTest::IsShown(std::string_view path) const
{
    auto object = Find(path);
    return object && object->IsShown();
}

std::string GameTest::TextOf(std::string_view path) const
{
    auto object = Find(path);
    auto text = object ? object->GetInChildren<Text>() : nullptr;
    return text ? text->GetText() : fmt::format("no text at {}", path);
}

std::string GameTest::OpenScreens() const
{
    std::string names;
    for (const auto& screen : UI_Panel::Instance()->Screens())
        names += (names.empty() ? "" : " ") + screen->Name();
    return names;
}

void GameTest::WaitForDisk()
{
    for (int i = 0; i < 2; ++i) { // a slow disk gets many frames at once
        m_Engine->m_Services.disk.Wait();
        Frame();
    }
    m_Engine->m_Services.disk.Wait();
}

void GameTest::Picture(const std::string& file)
{
    std::string error;
    if (!m_Window) {
        m_Window = Window::Open({ .width = Screen::Width(), .height = Screen::Height(), .offscreen = true }, error);
        ASSERT_TRUE(m_Window) << error;
        m_Engine->ShowIn(m_Window);
    }
    constexpr int Frames = 12; // pictures of models are taken, a few in each
    for (int i = 0; i < Frames; ++i)
        Frame(0.001);
    m_Window->SavePicture(file);
}
