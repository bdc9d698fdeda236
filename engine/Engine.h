#pragma once
#include "engine/platform/Services.h"
#include "engine/scene/World.h"

class Window;
class WorldPicture;
struct WindowEvent;

struct EngineOptions {
    ServiceFolders folders = ServiceFolders::OfUser();
    std::string firstScene = "LoadingScreen";
    int width = 1080, height = 1920; // of the screen, as long as there is no window
};

// The whole game but its clock: the player's program and the headless game both drive it frame by frame.
class Engine {
public:
    explicit Engine(EngineOptions options);
    ~Engine();
    static Engine& The();

    // What the player does, from the window or a test; the next frame sees it.
    void Take(const WindowEvent& event);
    // One frame that took so long. While the game is left nothing moves and nothing is drawn, however often this is
    // called.
    void Frame(float seconds);

    // The next frame is the last one: everything is told, and saved when it ends.
    void Quit() { m_IsQuitting = true; }
    bool IsQuitting() const { return m_IsQuitting; }
    bool HasEnded() const { return m_HasEnded; }
    // After the last frame: the progress may still be on its way to where its copy lies.
    void SendWhatIsLeft(double longest);
    bool IsHidden() const { return m_IsHidden; } // minimised
    // When the game was last played: a machine that slept is heard of only when it wakes.
    double LastFrameEnd() const { return m_FrameEnd; }
    // A sign-in or a share sheet lay over the game until this frame.
    bool WasCovered() const { return m_WasCovered; }

    // From now on each frame is drawn into it.
    void ShowIn(std::shared_ptr<Window> window);
    void Draw();
    // Null where nothing is drawn. A routine that waited for the end of the frame can read the frame there.
    const Window* ShownIn() const { return m_Window.get(); }

    Services m_Services;
    World m_World;

private:
    std::shared_ptr<Window> m_Window;
    std::unique_ptr<WorldPicture> m_Picture;
    double m_FrameEnd = Time::Unix(); // of the last one
    bool m_IsHidden = false, m_IsCovered = false, m_WasCovered = false, m_IsQuitting = false, m_HasEnded = false;
};
