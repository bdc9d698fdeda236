#pragma once
#include "engine/math/Math.h"
#include <cstdint>
#include <string>
#include <vector>

struct WindowEvent;

// A finger on the screen, or the mouse with its left button down. Positions are in pixels from the lower left.
struct Touch {
    enum class Phase { Began, Moved, Still, Ended };

    int64_t finger = 0; // 0 is the mouse
    Phase phase = Phase::Began;
    Vector2 position { 0 }, delta { 0 };
    int tapCount = 1; // 2 for the second of two quick taps on one spot
    bool isDoubleClick = false; // the second of two that any system would call one
    bool isLost = false; // ended because the player went to another window, not lifted
};

// What the player does, as it is in this frame. This stream is independent of widgets: a touch on a button is seen here
// too. A touch lasts at least two frames, however short it was.
class Input {
public:
    static constexpr int BackKey = 27; // Escape
    static constexpr int TabKey = 9, EnterKey = 13;
    static constexpr int DebugKey = 0x4000003C; // F3: shows what is otherwise invisible
    static constexpr int HomeKey = 0x4000004A, EndKey = 0x4000004D, DeleteKey = 127;
    static constexpr int RightKey = 0x4000004F, LeftKey = 0x40000050, DownKey = 0x40000051, UpKey = 0x40000052;
    static constexpr int RightButton = -1; // of the mouse; counts as a key

    static const std::vector<Touch>& Touches() { return s_Touches; }
    static int TouchCount() { return int(s_Touches.size()); }
    static bool IsKeyPressed(int key); // went down in this frame
    static bool IsBackPressed() { return IsKeyPressed(BackKey); }
    static bool IsKeyHeld(int key);
    static bool IsKeyReleased(int key); // went up in this frame
    static float Pinch(); // pixels by which two fingers have come nearer in this frame; 0 without two
    static float Wheel() { return s_Wheel; } // notches in this frame, up is positive
    static bool HasFocus() { return s_HasFocus; } // else the player is in another window
    static bool HasFocusReturned() { return s_Focused; } // he was there until this frame
    static Vector2 MousePosition() { return s_Mouse; }
    // In this frame, also pasted. What keys do in a line stands among the letters. A key that ends one stands alone:
    // what was typed before it is written by then, and what follows is for the next line.
    static const std::string& Typed() { return s_Typed; }
    enum LineKey : char { Home = 1, End, Left, Right, Copy, MarkAll, Delete, Backspace = '\b', Tab, Enter };

    // What happens, told by the window or by a test. It is seen from the next NextFrame() on.
    static void Take(const WindowEvent& event);
    static void Press(Vector2 position, int64_t finger = 0);
    static void Move(Vector2 position, int64_t finger = 0);
    static void Release(int64_t finger = 0);
    static void Tap(Vector2 position, int64_t finger = 0) { Press(position, finger), Release(finger); }
    static void PressKey(int key);
    static void ReleaseKey(int key);
    static void Type(std::string_view text);

    static void NextFrame(); // at the beginning of each frame
    static int FramesBehind(); // until each press is over that waits for the end of another one
    static void Reset(); // nothing is touched: the game was left

private:
    struct Finger;
    static std::vector<Finger>& Fingers();

    static inline std::vector<Touch> s_Touches;
    static inline std::vector<int> s_Pressed, s_Held, s_Released, s_NewPressed, s_NewReleased;
    static inline std::string s_Typed, s_NewTyped;
    static inline float s_Wheel = 0, s_NewWheel = 0;
    static inline bool s_HasFocus = true, s_Focused = false, s_NewFocused = false;
    static inline Vector2 s_Mouse { -1 }, s_NewMouse { -1 };
};
