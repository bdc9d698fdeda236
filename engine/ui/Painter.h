#pragma once
#include "engine/ui/Atlas.h"
#include "engine/ui/KeptWidgets.h"
#include "engine/ui/WidgetTree.h"

// A widget's corner as the graphics card gets it.
struct WidgetVertex {
    Vector2 position, spot;
    uint8_t colour[4];
};

// What a widget has drawn, kept until it changes. Positions are in canvas space (see WidgetTree).
struct Drawing {
    struct Run { // of quads from one page
        int page, quads;
        bool isPlain; // in the colours of the atlas
    };
    std::vector<WidgetVertex> vertices; // four a quad
    std::vector<Run> runs;
    Area bounds { Vector2(1e9f), Vector2(-1e9f) }; // of all that

    struct Circumstances { // in which it was drawn
        unsigned place = 0, version = 0, atlas = 0;
        Vector2 size { 0 };
        Area area;
        float opacity = 0, density = 0;
        bool framed = false;

        bool operator==(const Circumstances&) const = default;
    } madeFor;
    float scale = 0; // 1: as large as its canvas has it
    bool isRough = false; // from pictures of about its size, as long as it grows or shrinks
    bool isExact = false; // on whole pixels, from pictures of just its size
};

// Draws widgets from the atlas in as few calls as possible. A widget describes itself in the coordinates of its own
// rectangle, and only when something has changed.
class Painter {
public:
    Painter();

    void DrawCanvases(bool inWorld);

    // ---- For widgets, while they are drawn
    void Box(const Area& area, const Colour& colour);
    void Picture(const Sprite& sprite, const Area& area, const Colour& colour, float press = 0);
    // An icon that turns and changes its size all the time, stretched from a few pictures.
    void Flying(const Sprite& sprite, const Area& area, const Colour& colour);
    void Glyph(
        int face, unsigned glyph, float size, Vector2 pen, const Colour& colour, float outline = 0, float drop = 0);
    void CutTo(const Area& area); // until the widget ends
    // What was drawn before, grown or shrunk about a point of canvas space.
    void Repeat(const Drawing& drawing, Vector2 middle, float scale, float opacity);

    // What was last drawn of an object and all below it, in order.
    static std::vector<Drawing> PicturesOf(const SceneObject& object);

private:
    static constexpr int AnyPage = -1;
    struct Batch {
        int page, firstQuad, quads;
        const Canvas* canvas;
        bool isExact, isPlain;
    };
    struct Stage { // the widgets on the screen, or those in the world
        bool isInWorld = false;
        QuadMesh mesh { { 2 }, { 2 }, { 4, true } };
        std::vector<Batch> batches;
        Area area; // whose widgets are in them
        unsigned tree = 0;
        bool isOld = false;
    };
    // From pixels of the atlas, counted to the right and down from a corner, to canvas space.
    struct Grid {
        bool whole; // on whole pixels
        Vector2 corner, unit;
    };

    bool Refresh(const WidgetTree::Shown& shown, const WidgetTree::Widget& widget);
    bool FindOthers();
    void Draw(Stage& stage, const Area& area);
    void Join(Stage& stage, const Area& area);
    static float PixelsPerUnit(const Canvas& canvas);
    void DrawFrame(const Graphic& graphic);

    Vector2 ToSpace(Vector2 local) const { return m_Turn * local + m_Origin; }
    Grid GridOf(const Area& area, Vector2 pixels) const;
    void Part(const Grid& grid, Vector2 low, Vector2 high, int page, Vector2 spotLow, Vector2 spotHigh,
        const Colour& colour, bool onlyLight = false);

    Atlas m_Atlas;
    GlShader m_Shader, m_Plain;
    Stage m_OnScreen, m_InWorld { .isInWorld = true };
    KeptWidgets m_Kept; // of those on the screen
    std::vector<std::shared_ptr<Drawing>> m_Order; // in which they lie on each other

    // Of the widget that is being drawn.
    Drawing* m_Drawing = nullptr;
    glm::mat2 m_Turn { 1 }; // from its coordinates to canvas space
    Vector2 m_Origin { 0 };
    bool m_IsWhole = true; // upright on the screen and of a lasting size: everything lies on whole pixels
    float m_Scale = 1; // pixels of the atlas in a unit
    Area m_Area;
    float m_Opacity = 1;
};
