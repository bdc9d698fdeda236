#pragma once
#include "engine/motion/AnimatedField.h"
#include "engine/motion/Easing.h"

// A change of one thing over time. It runs from the next frame on, beginning at the value found then; hiding its target
// does not stop it, destroying does. Several follow each other with Then:
//
//     Tween::Scale(button, Vector3(1.04f), 0.08f).Then(Tween::Scale(button, Vector3(1), 0.12f).With(Easing::OutBack));
//
// A routine can wait for one: co_await Tween::Pause(0.5f);
class Tween {
public:
    // Places are local ones. Those of a widget count from the pivot of what is around it, not from its anchors.
    static Tween Move(const Ref<SceneObject>& object, const Vector3& to, float seconds);
    static Tween Scale(const Ref<SceneObject>& object, const Vector3& to, float seconds);
    static Tween Pop(const Ref<SceneObject>& object, float from, float beyond); // springs over that size to its own, 1
    static Tween Rotate(const Ref<SceneObject>& object, const Vector3& toDegrees, float seconds);
    // Any field of numbers, named as in an AnimatedField: "position.y", "Image.m_Colour.a".
    static Tween Field(const Ref<SceneObject>& object, std::string_view field, const Vector4& to, float seconds);
    static Tween Field(const Ref<SceneObject>& object, std::string_view field, float to, float seconds)
    {
        return Field(object, field, Vector4(to), seconds);
    }
    // Calls `set` in each frame with a value between the two, the last time with `to`.
    static Tween Value(float from, float to, float seconds, Callback<float> set);
    static Tween Pause(float seconds);

    // These two speak of the last one that was added with Then.
    Tween& With(Easing easing); // else Easing::Out
    Tween& OnEnd(Callback<> call); // not when it is stopped or its target goes

    // These of all together.
    Tween& OnRealTime(); // goes on while game time is halted
    Tween& Repeat(int times = -1); // from the first beginning; -1: without end
    Tween& Then(const Tween& next); // waits until all before it has ended

    bool IsDone() const;
    void Finish(); // jumps to the end of all that is left
    void Stop(); // leaves everything as it is now

    static void TickAll(); // once a frame, for the engine

private:
    struct Step;
    struct Run;
    explicit Tween(Step step);
    Step& Last();

    std::shared_ptr<Run> m_Run;
};
