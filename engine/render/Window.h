#pragma once
#include "engine/math/Math.h"
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// What the player or the system did to the window. Positions are in pixels from the lower left.
struct WindowEvent {
    enum class Kind {
        Press,
        Move,
        Release,
        Wheel,
        KeyDown,
        KeyUp,
        Text,
        Resized,
        Hidden,
        Shown,
        Focused,
        Unfocused,
        Quit
    };

    Kind kind;
    int64_t finger = 0; // 0 is the mouse
    int button = 0; // of the mouse: 0 left, 1 right, 2 middle
    Vector2 position { 0 };
    float wheel = 0; // notches, up is positive
    int key = 0; // as a character where it has one; 27 is Escape, 8 Backspace, 13 Enter
    std::string text; // typed
};

struct WindowOptions {
    std::string title = "Zimzim";
    int width = 540, height = 960; // as large as the display lets it be; 0: of a shape that suits it
    bool isMaximised = false;
    bool offscreen = false; // the same pixels without a display
};

class GlTarget;

// The one window with its GL 3.3 core context. SDL is known to this class only.
class Window {
public:
    // Null where there is no display or no GL; the reason is in `error`.
    static std::unique_ptr<Window> Open(const WindowOptions& options, std::string& error);
    ~Window();

    int Width() const { return m_Width; } // in pixels
    int Height() const { return m_Height; }
    void SetIcon(int width, int height, std::vector<uint8_t> pixels); // RGBA from the top row
    WindowOptions Place() const; // with which it opens as it is now
    bool HasGraphicsCard() const; // false: drawn in software

    std::vector<WindowEvent> TakeEvents();
    void WaitForEvent(float seconds); // sleeps; for a hidden game
    void Show(); // swaps the drawn frame in
    void Hide(); // as if it were closed
    void Raise(); // above the other windows, also when it was minimised
    static void Tell(const std::string& message); // in a small window of the system's; waits until it is closed
    void SetTextInput(bool on); // for input fields
    static void SetClipboard(const std::string& text);

    // The drawn frame before it is shown, four bytes a pixel, top row first.
    std::vector<uint8_t> ReadPixels() const;
    bool SavePicture(const std::string& file) const; // PNG
    static std::string MakeJpeg(int width, int height, const std::vector<uint8_t>& pixels); // a file's content
    static bool WritePicture(const std::string& file, int width, int height, std::vector<uint8_t> pixels);

private:
    Window();
    void MakeFrame();

    void* m_Window = nullptr;
    void* m_Context = nullptr;
    int m_Width = 0, m_Height = 0;
    bool m_HasMissedRelease = false; // of the mouse
    WindowOptions m_Place;
    std::unique_ptr<GlTarget> m_Frame; // what is drawn without a graphics card
};
