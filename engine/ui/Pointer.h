#pragma once
#include "engine/scene/SceneObject.h"
#include <functional>

struct PointerEvent {
    int64_t finger = 0;
    Vector2 position { 0 }, delta { 0 }; // on screen, in pixels from the lower left
    Vector2 start { 0 }; // where the press began
    int tapCount = 1;
    bool isTap = true; // until the finger goes further from its start than a tap does, or another one comes down
    float wheel = 0;
};

// What a component does with the pointer. A press goes to the topmost widget that takes events, or where there is none
// to the collider that the finger means, and from there up to the first object that has a component with what is asked
// for.
class PointerTarget {
public:
    virtual ~PointerTarget() = default;

    enum Wants { Clicks = 1, Drags = 2, WheelTurns = 4 };
    virtual int PointerWants() const { return Clicks; }
    virtual bool IsGliding() const { return false; } // too fast to aim at what is on it: a press only stops it

    virtual void OnPointerDown(const PointerEvent&) {}
    virtual void OnPointerUp(const PointerEvent&) {} // after each OnPointerDown, wherever the finger is by then
    virtual void OnPointerClick(const PointerEvent&) {} // down and up on it, and not turned into a scroll
    virtual void OnPointerEnter(const PointerEvent&) {} // the mouse, or a pressing finger that comes back
    virtual void OnPointerLeave(const PointerEvent&) {}

    virtual void OnDragStart(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent&) {}
    virtual void OnDragEnd(const PointerEvent&) {}
    virtual void OnWheel(const PointerEvent&) {}
};

// Turns touches into events of widgets and of things in the world.
class Pointer {
public:
    static void Update(); // once a frame, after Input::NextFrame()

    // The topmost shown widget that takes events there; one that is leaving covers what lies below.
    static Ref<SceneObject> WidgetAt(Vector2 position);
    static bool IsOverWidget(Vector2 position) { return bool(WidgetAt(position)); }
    static bool IsDrag(Vector2 from, Vector2 to); // further than a tap goes

    // Finds the thing in the world that a finger there means. Set by its colliders.
    static inline std::function<Ref<SceneObject>(Vector2 position)> s_FindCollider;
    static void Reset(); // lets go of everything
};
