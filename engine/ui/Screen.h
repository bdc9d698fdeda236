#pragma once
#include "engine/base/Event.h"
#include "engine/math/Math.h"

// The game's picture in the window. It fills the window up to a width of three quarters of the height; in a wider one
// it stands in the middle. All positions on screen are pixels of this picture, from its lower left.
class Screen {
public:
    static int Width() { return s_Width; }
    static int Height() { return s_Height; }
    static Vector2 Size() { return { s_Width, s_Height }; }
    static int Left() { return s_Left; } // of the picture in the window
    static float Shape() { return float(s_Height) / float(s_Width); } // 2 is tall, 1.33 a tablet

    // Told by whoever owns the window, or by the headless game.
    static void SetWindow(int width, int height);
    static inline Event<> Resized;

private:
    static inline int s_Width = 1080, s_Height = 1920, s_Left = 0;
};
