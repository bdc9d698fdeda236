#pragma once
#include "engine/render/DrawList.h"

class Model;

// Draws the world as the main camera sees it. Needs the window.
class WorldPicture {
public:
    static WorldPicture* The() { return s_Open; } // null in the headless game

    explicit WorldPicture(bool smooth = false); // edges; a graphics card does it at no cost
    ~WorldPicture();

    // Into the Screen's part of the window.
    void Draw();
    // For icons: things on a clear ground, as large as they fit; RGBA, top row first.
    struct View {
        float tilt = 24, yaw = 14, distance = 14;
        float mostWidth = 0.78f; // of the picture, so that what is broad looks no larger than what is tall
        float lowest = -100; // what lies deeper may be cut off
    };
    std::vector<uint8_t> TakePicture(const DrawList& list, int width, int height, const View& view);
    std::vector<uint8_t> TakePicture(const Model& model, int width, int height, float turn = 14); // a little from above

    struct Counts {
        int triangles = 0, calls = 0;
    };
    Counts LastCounts() const;

private:
    void DrawWorld();

    struct Machinery;
    std::unique_ptr<Machinery> m_Machinery;
    static inline WorldPicture* s_Open = nullptr;
};
