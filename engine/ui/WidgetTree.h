#pragma once
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

// The shown widgets in drawing order, found anew only when the tree of objects has changed. Places here are in canvas
// space: pixels on screen, or the units of a canvas that stands in the world.
class WidgetTree {
public:
    struct Branch { // below a Group
        Group* group;
        int outer; // -1 for none
        float opacity = 1;
        bool takesPointer = true;
    };
    struct Window { // a Clip
        Rect* rect;
        int outer;
        Area area; // already cut by the outer ones
    };
    struct Widget {
        Graphic* graphic;
        int branch, window; // -1 for none
    };
    struct Shown {
        Canvas* canvas;
        std::vector<Widget> widgets;
        std::vector<Branch> branches;
        std::vector<Window> windows;

        Matrix PlaceOf(const SceneObject& object) const;
        Area AreaOf(const Widget& widget) const; // where it may draw
        float OpacityOf(const Widget& widget) const;
    };

    static std::vector<Shown>& All(); // the lowest canvas first
    static void Refresh(); // opacities and windows as they are now
    static Graphic* At(Vector2 screenPosition); // the topmost that takes events

    static void Add(Canvas& canvas);
    static void Remove(Canvas& canvas);
    static void Forget(); // collects anew next time

    // From the units of a canvas that stands in the world to where the camera sees them.
    static Matrix ToClip(const Canvas& canvas);

private:
    static void Collect(Shown& shown, SceneObject& object, int branch, int window);
    static bool ToCanvas(const Canvas& canvas, Vector2 screenPosition, Vector2& position);
};
