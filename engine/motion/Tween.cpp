#include "engine/motion/Tween.h"

struct Tween::Step {
    AnimatedField field; // or:
    Callback<float> set;
    bool pause = false;

    Vector4 from { 0 }, to { 0 };
    float seconds = 0;
    Easing easing = Easing::Out;
    Callback<> onEnd;
    bool begun = false; // `from` has been found

    bool HasTarget() const { return pause || field || set; }
    void Apply(float part)
    {
        if (pause)
            return;
        if (!std::exchange(begun, true) && field)
            from = field.Read();
        Vector4 value = part >= 1 ? to : from + (to - from) * Ease(easing, part);
        if (set)
            set(value.x);
        else if (field.Write(value))
            AnimatedField::TellWritten(*field.Owner());
    }
};

struct Tween::Run {
    std::vector<Step> steps;
    size_t step = 0;
    float time = 0; // in the present step
    int repeats = 0; // still to come; -1: without end
    bool realTime = false, done = false;
    int frame = Time::Frame(); // in which it was made

    void Tick(float seconds);
    static inline std::vector<std::shared_ptr<Run>> s_All;
};

// Several steps may end in one frame. What is left of its time goes to the next one.
void Tween::Run::Tick(float seconds)
{
    time += seconds;
    bool endless = std::all_of(steps.begin(), steps.end(), [](auto& step) { return step.seconds <= 0; });
    while (!done) {
        Step& now = steps[step];
        if (!now.HasTarget()) {
            done = true;
            return;
        }
        if (time < now.seconds) {
            now.Apply(time / now.seconds);
            return;
        }
        now.Apply(1);
        time -= std::max(now.seconds, 0.0f);
        Callback<> ended = now.onEnd;
        if (++step == steps.size()) {
            step = 0;
            done = repeats == 0;
            repeats -= repeats > 0;
        }
        ended();
        if (endless && step == 0)
            return; // a repeated change without length happens once a frame
    }
}

Tween::Tween(Step step)
    : m_Run(std::make_shared<Run>())
{
    m_Run->steps.push_back(std::move(step));
    Run::s_All.push_back(m_Run);
}

Tween::Step& Tween::Last()
{
    return m_Run->steps.back();
}

Tween Tween::Field(const Ref<SceneObject>& object, std::string_view field, const Vector4& to, float seconds)
{
    return Tween({ .field = AnimatedField::Find(*object, field), .to = to, .seconds = seconds });
}

Tween Tween::Move(const Ref<SceneObject>& object, const Vector3& to, float seconds)
{
    return Field(object, "position", Vector4(to, 0), seconds);
}
Tween Tween::Scale(const Ref<SceneObject>& object, const Vector3& to, float seconds)
{
    return Field(object, "scale", Vector4(to, 0), seconds);
}
Tween Tween::Pop(const Ref<SceneObject>& object, float from, float beyond)
{
    constexpr float Growing = 0.23f, Settling = 0.12f;
    object->SetLocalScale(Vector3(from));
    return Scale(object, Vector3(beyond), Growing).Then(Scale(object, Vector3(1), Settling));
}
Tween Tween::Rotate(const Ref<SceneObject>& object, const Vector3& toDegrees, float seconds)
{
    return Field(object, "rotation", Vector4(toDegrees, 0), seconds);
}
Tween Tween::Value(float from, float to, float seconds, Callback<float> set)
{
    return Tween({ .set = std::move(set), .from = Vector4(from), .to = Vector4(to), .seconds = seconds });
}
Tween Tween::Pause(float seconds)
{
    return Tween({ .pause = true, .seconds = seconds });
}

Tween& Tween::With(Easing easing)
{
    Last().easing = easing;
    return *this;
}
Tween& Tween::OnEnd(Callback<> call)
{
    Last().onEnd = std::move(call);
    return *this;
}
Tween& Tween::OnRealTime()
{
    m_Run->realTime = true;
    return *this;
}
Tween& Tween::Repeat(int times)
{
    m_Run->repeats = times;
    return *this;
}

Tween& Tween::Then(const Tween& next)
{
    auto& steps = next.m_Run->steps;
    m_Run->steps.insert(m_Run->steps.end(), steps.begin(), steps.end());
    std::erase(Run::s_All, next.m_Run);
    next.m_Run->done = true; // it is a part of this one now
    return *this;
}

bool Tween::IsDone() const
{
    return m_Run->done;
}

void Tween::Finish()
{
    m_Run->repeats = 0;
    m_Run->Tick(std::numeric_limits<float>::infinity());
}

void Tween::Stop()
{
    m_Run->done = true;
}

void Tween::TickAll()
{
    auto runs = Run::s_All; // a call may begin more
    for (auto& run : runs)
        if (!run->done && run->frame != Time::Frame())
            run->Tick(run->realTime ? Time::RealDelta() : Time::Delta());
    std::erase_if(Run::s_All, [](auto& run) { return run->done; });
}
