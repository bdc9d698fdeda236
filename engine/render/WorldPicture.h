#pragma once
#include "engine/render/Renderer.h"

// What one picture shows. Drawables put themselves into it each frame.
class DrawList {
public:
    struct Thing {
        ModelMesh* mesh;
        Matrix place;
        Material::Paint paint;
        bool land = false; // shadows fall on it
    };
    // A soft round spot that always faces the camera: smoke, sparks, glows.
    struct Spot {
        Vector3 position;
        float size; // its diameter
        Colour colour;
        bool adds = false; // light is added instead of covering
        float hardness = 0; // 0 soft to 1 a disc
    };
    struct Shadow { // laid out as the graphics card reads it
        Vector3 position; // on the ground
        float radius, strength;

        bool operator==(const Shadow&) const = default;
    };

    void Add(ModelMesh& mesh, const Matrix& place, const Material::Paint& paint = {}, bool land = false);
    void Add(const Spot& spot) { m_Spots.push_back(spot); }
    void Add(const Shadow& shadow, bool lasts) { (lasts ? m_LastingShadows : m_Shadows).push_back(shadow); }

    std::vector<Thing> m_Things;
    std::vector<Spot> m_Spots;
    std::vector<Shadow> m_Shadows, m_LastingShadows; // of what moves and of what has stood still for long
};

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
