#pragma once
#include "engine/base/Event.h"
#include "engine/math/Area.h"

// The window, and who has which part of it. On phones and tablets the interface and the island share all of it; in a
// wide window the interface is a column at the right edge, and the island has the view beside it. Positions are pixels
// from the lower left.
class Screen {
public:
    enum class Part { Usual, View, Window }; // usual is the column

    static int Width() { return s_Width; }
    static int Height() { return s_Height; }
    static Vector2 Size() { return { s_Width, s_Height }; }
    static bool IsWide() { return s_IsWide; }

    static Area Column();
    static Area View();
    static Area AreaOf(Part part);
    static float Unit() { return s_Unit; } // pixels in a canvas unit
    static float Shape(); // of the column: 2 is tall, 1.33 a tablet

    // Told by whoever owns the window, or by the headless game.
    static void SetWindow(int width, int height);
    static inline Event<> Resized;

private:
    static inline int s_Width = 1080, s_Height = 1920, s_ColumnWidth = 1080;
    static inline float s_Unit = 1;
    static inline bool s_IsWide = false;
};
