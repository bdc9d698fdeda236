/*
 * Turns touches, the mouse and the wheel into events for the components of scene objects. Update
 * goes through the touches: Begin looks up what lies under a new finger and keeps it as a Press in
 * s_Pointer, and Move and End work on that Press, so events go to the objects found at the start
 * even when the finger is elsewhere by now. Hover and the wheel come last and need no Press.
 * Events go out through Tell, once ThingAt and FindTarget have found their object.
 */
#include "engine/ui/Pointer.h"
#include "engine/scene/Guard.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/WidgetTree.h"

namespace {

// A finger that is down.
struct Press {
    int64_t finger;
    Ref<SceneObject> pressed, dragged; // objects whose components were told of it
    // isTap is lost for good once the finger strays or another one joins it.
    bool isDrag = false, isOver = true, isTap = true;
    Vector2 start;
};

struct {
    std::vector<Press> presses;
    struct {
        Vector2 position { 0 };
        Ref<SceneObject> pressed;
        bool hasPressed = false; // also something that is gone by now
    } firstTap; // of a series of quick ones
    Ref<SceneObject> hovered; // what the mouse is above
    Vector2 mouse { -1 };
    double nextLook = 0; // in real time
} s_Pointer;

// Calls every component of the object that wants this kind of event.
void Tell(const Ref<SceneObject>& object, int wants, void (PointerTarget::*operation)(const PointerEvent&),
    const PointerEvent& event)
{
    if (!object || object->IsDestroyed())
        return;
    // Collected before the first call, because a handler may add or remove components; each one is
    // tested again just before its turn.
    std::vector<Ref<Component>> targets;
    for (const auto& component : object->Components())
        if (auto* target = dynamic_cast<PointerTarget*>(component.get()); target && (target->PointerWants() & wants))
            targets.push_back(component.get());
    for (const auto& component : targets)
        if (component && component->IsRunning())
            Guarded(*component, "pointer event", [&] { (dynamic_cast<PointerTarget&>(*component).*operation)(event); });
}

// The first object from `from` upwards that has a component for this kind of event.
Ref<SceneObject> FindTarget(const Ref<SceneObject>& from, int wants)
{
    for (SceneObject* object = from.Get(); object; object = object->Find(".."))
        for (const auto& component : object->Components())
            if (auto* target = dynamic_cast<PointerTarget*>(component.get()))
                if ((target->PointerWants() & wants) && component->IsRunning())
                    return object;
    return nullptr;
}

Ref<SceneObject> ThingAt(Vector2 position)
{
    // A widget hides the colliders behind it, even when it is already destroyed.
    if (auto widget = Pointer::WidgetAt(position))
        return widget->IsDestroyed() ? nullptr : widget;
    return Pointer::s_FindCollider ? Pointer::s_FindCollider(position) : nullptr;
}

void HoverOver(const Ref<SceneObject>& thing, const PointerEvent& event)
{
    if (thing == s_Pointer.hovered)
        return;
    // The new object is stored before any handler runs, and the old one is left before the new one
    // is entered.
    Tell(std::exchange(s_Pointer.hovered, thing), PointerTarget::Clicks, &PointerTarget::OnPointerLeave, event);
    Tell(thing, PointerTarget::Clicks, &PointerTarget::OnPointerEnter, event);
}

bool IsGliding(const Ref<SceneObject>& object)
{
    return object && std::ranges::any_of(object->Components(), [](const auto& component) {
        auto* target = dynamic_cast<PointerTarget*>(component.get());
        return target && target->IsGliding();
    });
}

// Whether one of the quick taps has opened, moved or closed what lies under them.
bool HasChangedSinceFirstTap()
{
    const auto& first = s_Pointer.firstTap;
    // A Ref that was set and is empty now means that the object is gone. Otherwise the same place
    // is searched again: if the first tap opened a window there, something else is found than what
    // was tapped.
    return bool(first.pressed) != first.hasPressed
        || FindTarget(ThingAt(first.position), PointerTarget::Clicks) != first.pressed;
}

void Begin(const Touch& touch, PointerEvent& event)
{
    auto thing = ThingAt(touch.position);
    Press press { .finger = touch.finger, .start = touch.position };
    press.dragged = FindTarget(thing, PointerTarget::Drags);
    auto target = FindTarget(thing, PointerTarget::Clicks);
    auto widget = target ? target->Get<Selectable>() : nullptr;
    bool isSecond = widget && widget->IsFinal() ? touch.isDoubleClick : touch.tapCount > 1;
    // A touch on something that glides, or a quick second tap where the first one changed things,
    // does not press a widget with a Selectable. Other targets are pressed all the same.
    bool isAimed = !IsGliding(press.dragged) && !(isSecond && HasChangedSinceFirstTap());
    if (isAimed || !widget)
        press.pressed = target;
    if (touch.tapCount == 1)
        s_Pointer.firstTap = { touch.position, target, bool(target) };
    press.isTap = s_Pointer.presses.empty();
    for (Press& other : s_Pointer.presses)
        other.isTap = false;
    s_Pointer.presses.push_back(press);
    event.start = touch.position;
    if (touch.finger == 0)
        HoverOver(press.pressed, event);
    if (isAimed)
        Selectable::Select(widget);
    Tell(press.pressed, PointerTarget::Clicks, &PointerTarget::OnPointerDown, event);
    // An object that is both pressed and dragged is told only once.
    if (press.dragged != press.pressed)
        Tell(press.dragged, PointerTarget::Drags, &PointerTarget::OnPointerDown, event);
}

void Move(Press& press, const PointerEvent& event)
{
    press.isTap &= !Pointer::IsDrag(press.start, event.position);
    bool isOver = press.pressed && FindTarget(ThingAt(event.position), PointerTarget::Clicks) == press.pressed;
    if (press.pressed && std::exchange(press.isOver, isOver) != isOver)
        Tell(press.pressed, PointerTarget::Clicks,
            isOver ? &PointerTarget::OnPointerEnter : &PointerTarget::OnPointerLeave, event);
    if (!press.dragged)
        return;
    // Once begun, a drag lasts until the finger lifts, even if it comes back to its start. A
    // pressed object other than the dragged one gets OnPointerUp and is forgotten, so End cannot
    // click it; if both are the same, the press stays and may still end in a click.
    if (!press.isDrag && Pointer::IsDrag(press.start, event.position)) {
        press.isDrag = true;
        if (press.pressed != press.dragged) // the press has become a scroll
            Tell(std::exchange(press.pressed, nullptr), PointerTarget::Clicks, &PointerTarget::OnPointerUp, event);
        Tell(press.dragged, PointerTarget::Drags, &PointerTarget::OnDragStart, event);
    }
    if (press.isDrag)
        Tell(press.dragged, PointerTarget::Drags, &PointerTarget::OnDrag, event);
}

void End(const Press& press, const PointerEvent& event, bool isLost)
{
    if (press.isDrag)
        Tell(press.dragged, PointerTarget::Drags, &PointerTarget::OnDragEnd, event);
    if (!press.pressed)
        return;
    // Looked up before OnPointerUp, whose handlers may move or close what lies under the finger. A
    // lost touch gets its OnPointerUp but no click.
    bool clicks = !isLost && FindTarget(ThingAt(event.position), PointerTarget::Clicks) == press.pressed;
    Tell(press.pressed, PointerTarget::Clicks, &PointerTarget::OnPointerUp, event);
    if (clicks)
        Tell(press.pressed, PointerTarget::Clicks, &PointerTarget::OnPointerClick, event);
}

// The mouse without a button down. Lists and windows also move under one that rests.
void Hover()
{
    constexpr double Pause = 0.2;
    Vector2 mouse = Input::MousePosition();
    // For a mouse that rests, the search is repeated only after Pause, at most five times a
    // second.
    if (Input::TouchCount() > 0 || (mouse == s_Pointer.mouse && Time::Real() < s_Pointer.nextLook))
        return;
    PointerEvent event { .position = mouse, .delta = mouse - s_Pointer.mouse };
    s_Pointer.mouse = mouse;
    s_Pointer.nextLook = Time::Real() + Pause;
    HoverOver(FindTarget(ThingAt(mouse), PointerTarget::Clicks), event);
}

}

Ref<SceneObject> Pointer::WidgetAt(Vector2 position)
{
    Graphic* graphic = WidgetTree::At(position);
    return graphic ? &graphic->Object() : nullptr;
}

bool Pointer::IsDrag(Vector2 from, Vector2 to)
{
    constexpr float TapDistance = 20; // canvas units
    // With a Unit of 2, a way of 40 pixels is still a tap and 41 is a drag.
    return glm::distance(from, to) > TapDistance * Screen::Unit();
}

void Pointer::Reset()
{
    // No object is told of an end. Fingers that are still down have no Press any more, so Update
    // passes over them until they begin anew.
    s_Pointer = {};
}

void Pointer::Update()
{
    // Goes through a copy, as handlers run inside the loop and could change the list.
    for (const Touch& touch : std::vector<Touch>(Input::Touches())) {
        PointerEvent event {
            .finger = touch.finger, .position = touch.position, .delta = touch.delta, .tapCount = touch.tapCount
        };
        if (touch.phase == Touch::Phase::Began) {
            Begin(touch, event);
            continue;
        }
        auto& presses = s_Pointer.presses;
        auto press = std::find_if(presses.begin(), presses.end(), [&](auto& p) { return p.finger == touch.finger; });
        if (press == presses.end())
            continue;
        event.start = press->start;
        if (touch.delta != Vector2(0))
            Move(*press, event);
        if (touch.phase == Touch::Phase::Ended) {
            // Copied and taken out first, so that End does not depend on the list while handlers
            // run.
            Press ended = *press;
            event.isTap = ended.isTap;
            presses.erase(press);
            End(ended, event, touch.isLost);
        }
    }
    Hover();
    if (Input::Wheel() != 0) {
        PointerEvent event { .position = Input::MousePosition(), .wheel = Input::Wheel() };
        Tell(FindTarget(ThingAt(event.position), PointerTarget::WheelTurns), PointerTarget::WheelTurns,
            &PointerTarget::OnWheel, event);
    }
}
