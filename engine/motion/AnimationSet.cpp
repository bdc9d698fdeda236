#include "engine/motion/AnimationSet.h"
#include "engine/base/Strings.h"
#include <charconv>

DATA_ASSET(AnimationSet);

Fields AnimationTrack::Bound()
{
    return { FIELD(m_Object), FIELD(m_Field), FIELD(m_Keys), FIELD(m_Easing), FIELD(m_FromRest) };
}

Fields AnimationEvent::Bound()
{
    return { FIELD(m_Time), FIELD(m_Call), FIELD(m_Constant) };
}

Fields AnimationTransition::Bound()
{
    return { FIELD(m_To), FIELD(m_When), FIELD(m_AtEnd), FIELD(m_Fade) };
}

Fields AnimationState::Bound()
{
    return { FIELD(m_Name), FIELD(m_Seconds), FIELD(m_Loop), FIELD(m_Tracks), FIELD(m_Events), FIELD(m_Next) };
}

Fields AnimationSet::Bound()
{
    return { FIELD(m_Triggers), FIELD(m_Booleans), FIELD(m_Integers), FIELD(m_Floats), FIELD(m_States),
        FIELD(m_FromAny) };
}

bool AnimationCondition::FromText(std::string_view text)
{
    static constexpr std::pair<std::string_view, Test> Comparisons[]
        = { { " > ", Test::Above }, { " < ", Test::Below }, { " == ", Test::Equal }, { " != ", Test::Different } };
    for (auto& [sign, test] : Comparisons) {
        auto at = text.find(sign);
        if (at == text.npos)
            continue;
        m_Parameter = text.substr(0, at);
        m_Test = test;
        auto number = text.substr(at + sign.size());
        auto [end, error] = std::from_chars(number.begin(), number.end(), m_Value);
        return error == std::errc() && end == number.end();
    }
    m_Test = text.starts_with('!') ? Test::False : Test::True;
    m_Parameter = text.substr(m_Test == Test::False);
    return !m_Parameter.empty() && m_Parameter.find(' ') == std::string::npos;
}

int AnimationSet::FindState(std::string_view name) const
{
    auto found = std::find_if(m_States.begin(), m_States.end(), [&](auto& state) { return state.m_Name == name; });
    return found == m_States.end() ? -1 : int(found - m_States.begin());
}

int AnimationSet::FindParameter(std::string_view name) const
{
    auto found = std::find_if(m_Parameters.begin(), m_Parameters.end(), [&](auto& p) { return p.name == name; });
    return found == m_Parameters.end() ? -1 : int(found - m_Parameters.begin());
}

void AnimationSet::OnLoaded()
{
    using Kind = Parameter::Kind;
    for (auto& [names, kind] : { std::pair(&m_Triggers, Kind::Trigger), std::pair(&m_Booleans, Kind::Bool),
             std::pair(&m_Integers, Kind::Integer), std::pair(&m_Floats, Kind::Float) })
        for (const std::string& name : *names) {
            auto words = Split(name, " ");
            float first = words.size() > 1 ? float(ToInt(words[1]).value_or(0)) : 0;
            m_Parameters.push_back({ std::string(words[0]), kind, first });
        }

    for (auto& state : m_States) {
        for (auto& track : state.m_Tracks) {
            std::erase_if(track.m_Keys, [](auto& key) { return key.size() < 2; });
            auto same = std::find_if(m_Moved.begin(), m_Moved.end(),
                [&](auto& moved) { return moved.object == track.m_Object && moved.field == track.m_Field; });
            if (same == m_Moved.end())
                m_Moved.push_back({ track.m_Object, track.m_Field });
            if (!track.m_Keys.empty())
                state.m_Seconds = std::max(state.m_Seconds, track.m_Keys.back()[0]);
        }
        for (auto& event : state.m_Events)
            state.m_Seconds = std::max(state.m_Seconds, event.m_Time);
        FindNames(state.m_Next);
    }
    FindNames(m_FromAny);

    // Side by side, so that a component hears once of all its fields.
    std::sort(m_Moved.begin(), m_Moved.end());
    for (auto& state : m_States)
        for (auto& moved : m_Moved) {
            auto track = std::find_if(state.m_Tracks.begin(), state.m_Tracks.end(), [&](auto& track) {
                return track.m_Object == moved.object && track.m_Field == moved.field && !track.m_Keys.empty();
            });
            state.m_TrackOf.push_back(track == state.m_Tracks.end() ? -1 : int(track - state.m_Tracks.begin()));
        }
}

void AnimationSet::FindNames(std::vector<AnimationTransition>& transitions) const
{
    for (auto& transition : transitions) {
        transition.m_State = FindState(transition.m_To);
        if (transition.m_State < 0)
            Log::Error("{}: there is no state {}", Path(), transition.m_To);
        for (auto& condition : transition.m_When) {
            condition.m_Index = FindParameter(condition.m_Parameter);
            if (condition.m_Index < 0)
                Log::Error("{}: there is no parameter {}", Path(), condition.m_Parameter);
        }
    }
}
