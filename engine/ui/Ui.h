#pragma once
#include "engine/math/Math.h"

class World;

// The screens' part of each frame. The headless game attaches it too: layouts, presses and fades work without a window.
class Ui {
public:
    static void Attach(World& world); // fills the world's hooks for pointer and layout

    // With a window only. The picture of the world first asks for the canvases that stand in it, then, when it is done,
    // for those on the screen.
    static void DrawInWorld();
    static void Draw();
    static void LoseGraphics(); // before the window closes

    static inline bool s_ShowsFrames = false; // around all widgets; F3 in debug builds
};
