#include "engine/motion/Animator.h"

COMPONENT(Animator);

namespace {

Vector4 ValueAt(const AnimationTrack& track, float time)
{
    auto value = [](const std::vector<float>& key) { // one number stands for all
        Vector4 v(key[1]);
        for (size_t i = 2; i < key.size() && i < 5; ++i)
            v[int(i) - 1] = key[i];
        return v;
    };
    const auto& keys = track.m_Keys;
    size_t next = 0;
    while (next < keys.size() && keys[next][0] <= time)
        ++next;
    if (next == 0)
        return value(keys.front());
    if (next == keys.size())
        return value(keys.back());
    float start = keys[next - 1][0], part = (time - start) / (keys[next][0] - start);
    Vector4 from = value(keys[next - 1]);
    return from + (value(keys[next]) - from) * Ease(track.m_Easing, part);
}

}

Fields StateBehaviour::Bound()
{
    return { FIELD(m_State) };
}

Fields Animator::Bound()
{
    return { FIELD(m_Animations), FIELD(m_Speed), FIELD(m_OnRealTime), FIELD(m_StartAnywhere) };
}

// ---- Parameters

void Animator::AddValues()
{
    const auto& parameters = m_Animations->m_Parameters;
    while (m_Values.size() < parameters.size())
        m_Values.push_back(parameters[m_Values.size()].first);
}

void Animator::Set(std::string_view name, Kind kind, float value)
{
    int index = m_Animations ? m_Animations->FindParameter(name) : -1;
    if (index < 0 || m_Animations->m_Parameters[index].kind != kind)
        return;
    AddValues();
    m_Values[index] = value;
}

float Animator::Get(std::string_view name, Kind kind) const
{
    int index = m_Animations ? m_Animations->FindParameter(name) : -1;
    bool known = index >= 0 && index < int(m_Values.size()) && m_Animations->m_Parameters[index].kind == kind;
    return known ? m_Values[index] : 0;
}

void Animator::SetTrigger(std::string_view name)
{
    Set(name, Kind::Trigger, 1);
}
void Animator::ResetTrigger(std::string_view name)
{
    Set(name, Kind::Trigger, 0);
}
void Animator::SetBool(std::string_view name, bool value)
{
    Set(name, Kind::Bool, value);
}
void Animator::SetInteger(std::string_view name, int value)
{
    Set(name, Kind::Integer, float(value));
}
void Animator::SetFloat(std::string_view name, float value)
{
    Set(name, Kind::Float, value);
}
bool Animator::GetBool(std::string_view name) const
{
    return Get(name, Kind::Bool) != 0;
}
int Animator::GetInteger(std::string_view name) const
{
    return int(Get(name, Kind::Integer));
}
float Animator::GetFloat(std::string_view name) const
{
    return Get(name, Kind::Float);
}
bool Animator::HasParameter(std::string_view name) const
{
    return m_Animations && m_Animations->FindParameter(name) >= 0;
}

// ---- States

void Animator::OnEnable()
{
    if (!m_Animations || m_Animations->m_States.empty())
        return;
    AddValues();
    FindFields();
    int state = std::exchange(m_StateWhenShown, -1);
    if (state < 0)
        Enter(0, m_StartAnywhere ? Random::Value() : 0, 0);
    else
        Enter(state, m_PartWhenShown, 0);
    WritePose(); // what is shown now is drawn in this pose
}

void Animator::OnDisable()
{
    m_State = -1;
}

void Animator::FindFields()
{
    m_Moved.resize(m_Animations->m_Moved.size());
    for (size_t i = 0; i < m_Moved.size(); ++i) {
        auto& [path, name] = m_Animations->m_Moved[i];
        SceneObject* object = path.empty() ? &Object() : Object().Find(path);
        if (m_Moved[i].field || !object)
            continue;
        m_Moved[i].field = AnimatedField::Find(*object, name);
        if (m_Moved[i].field)
            m_Moved[i].rest = m_Moved[i].now = m_Moved[i].field.Read();
    }
}

void Animator::Enter(int state, float part, float fade)
{
    const auto& states = m_Animations->m_States;
    int entry = ++m_Entries;
    auto tell = [&](auto&& behaviour, const Event<std::string_view>& event) {
        std::string_view name = State();
        event(name);
        for (auto& listener : Object().GetAll<StateBehaviour>())
            if (listener->IsRunning() && (listener->m_State.empty() || listener->m_State == name))
                ((*listener).*behaviour)(*this);
    };
    if (m_State >= 0)
        tell(&StateBehaviour::OnStateLeft, StateLeft);
    if (entry != m_Entries)
        return; // a listener has asked for another state
    m_State = state;
    m_Time = states[state].m_Seconds * part;
    m_AtStart = part == 0;
    m_Fade = fade;
    m_FadeTime = 0;
    m_LetGo = false;
    for (auto& moved : m_Moved)
        moved.before = moved.now;
    tell(&StateBehaviour::OnStateEntered, StateEntered);
}

void Animator::Play(std::string_view name, float part)
{
    int state = m_Animations ? m_Animations->FindState(name) : -1;
    if (state < 0)
        return;
    if (!IsRunning()) {
        m_StateWhenShown = state;
        m_PartWhenShown = part;
        return;
    }
    Enter(state, part, 0);
    WritePose();
}

std::string_view Animator::State() const
{
    return m_State < 0 ? std::string_view() : m_Animations->m_States[m_State].m_Name;
}
float Animator::StateSeconds() const
{
    return m_State < 0 ? 0 : m_Animations->m_States[m_State].m_Seconds;
}
float Animator::StatePart() const
{
    float seconds = StateSeconds();
    return seconds > 0 ? float(m_Time / seconds) : 1;
}
bool Animator::HasEnded() const
{
    return m_State >= 0 && !m_Animations->m_States[m_State].m_Loop && m_Time >= StateSeconds();
}

bool Animator::Holds(const AnimationTransition& transition) const
{
    if (transition.m_AtEnd && m_Time < StateSeconds())
        return false;
    for (auto& condition : transition.m_When) {
        float value = condition.m_Index < 0 ? 0 : m_Values[condition.m_Index];
        using Test = AnimationCondition::Test;
        bool holds = condition.m_Test == Test::True ? value != 0
            : condition.m_Test == Test::False       ? value == 0
            : condition.m_Test == Test::Above       ? value > condition.m_Value
            : condition.m_Test == Test::Below       ? value < condition.m_Value
            : condition.m_Test == Test::Equal       ? value == condition.m_Value
                                                    : value != condition.m_Value;
        if (!holds)
            return false;
    }
    return transition.m_AtEnd || !transition.m_When.empty();
}

bool Animator::TakeTransition(const std::vector<AnimationTransition>& transitions)
{
    for (auto& transition : transitions) {
        int to = transition.m_State;
        if (to < 0 || (&transitions == &m_Animations->m_FromAny && to == m_State) || !Holds(transition))
            continue;
        for (auto& condition : transition.m_When) {
            int index = condition.m_Index;
            if (index >= 0 && m_Animations->m_Parameters[index].kind == Kind::Trigger)
                m_Values[index] = 0;
        }
        Enter(to, 0, transition.m_Fade);
        return true;
    }
    return false;
}

// ---- Each frame

void Animator::OnAnimate()
{
    if (m_State < 0)
        return;
    const auto* state = &m_Animations->m_States[m_State];
    float step = m_OnRealTime ? Time::RealDelta() : Time::Delta();
    double from = m_Time;
    m_FadeTime += step;
    m_Time += step * m_Speed;
    if (!state->m_Loop)
        m_Time = std::min(m_Time, std::max(from, double(state->m_Seconds)));
    CallEvents(from, m_Time, std::exchange(m_AtStart, false));
    // Several may follow at once, but never in a circle without end.
    for (size_t i = 0; m_State >= 0 && i < m_Animations->m_States.size(); ++i)
        if (!TakeTransition(m_Animations->m_FromAny) && !TakeTransition(m_Animations->m_States[m_State].m_Next))
            break;
    WritePose();
}

void Animator::CallEvents(double from, double to, bool fromStart)
{
    const auto& state = m_Animations->m_States[m_State];
    int entry = m_Entries;
    double length = state.m_Loop ? state.m_Seconds : 0;
    double round = length > 0 ? std::floor(from / length) * length : 0;
    for (; round <= to; round += length) {
        for (auto& event : state.m_Events) {
            double time = round + event.m_Time;
            if (time > to || time < from || (time == from && !fromStart))
                continue;
            Value constant { .text = event.m_Constant };
            for (auto& component : Object().GetAll<Component>())
                if (component && component->IsRunning())
                    component->CallAction(event.m_Call, event.m_Constant.empty() ? nullptr : &constant);
            if (entry != m_Entries || m_State < 0)
                return; // the call has led elsewhere
        }
        if (length == 0)
            return;
    }
}

void Animator::WritePose()
{
    if (m_State < 0)
        return;
    const auto& state = m_Animations->m_States[m_State];
    float time = float(state.m_Loop && state.m_Seconds > 0 ? std::fmod(m_Time, state.m_Seconds) : m_Time);
    bool fading = m_FadeTime < m_Fade;
    float share = fading ? Ease(Easing::InOut, m_FadeTime / m_Fade) : 1;

    Component* written = nullptr;
    auto tellWritten = [&] {
        if (written)
            AnimatedField::TellWritten(*written);
        written = nullptr;
    };
    for (size_t i = 0; i < m_Moved.size(); ++i) {
        auto& moved = m_Moved[i];
        const auto* track = state.m_TrackOf[i] < 0 ? nullptr : &state.m_Tracks[state.m_TrackOf[i]];
        if (!moved.field || (!track && m_LetGo))
            continue;
        Vector4 value = moved.rest;
        if (track) {
            value = ValueAt(*track, time);
            if (track->m_FromRest)
                value = moved.field.IsScale() ? value * moved.rest : value + moved.rest;
        }
        if (fading) {
            Vector4 way = value - moved.before;
            if (moved.field.IsRotation()) // the shorter way round
                way -= 360.0f * glm::round(way / 360.0f);
            value = moved.before + way * share;
        }
        moved.now = value;
        if (moved.field.Owner() != written)
            tellWritten();
        if (moved.field.Write(value))
            written = moved.field.Owner();
    }
    tellWritten();
    m_LetGo = !fading;
}
