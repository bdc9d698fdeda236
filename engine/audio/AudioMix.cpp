#include "engine/audio/AudioMix.h"

DATA_ASSET(AudioMix);

Fields AudioMix::Level::Bound()
{
    return { FIELD(m_Group), FIELD(m_Volume), FIELD(m_Brightness) };
}

Fields AudioMix::Bound()
{
    return { FIELD(m_Levels) };
}

AudioMix::Level AudioMix::LevelIn(const std::vector<Level>& levels, std::string_view group)
{
    auto found = std::find_if(levels.begin(), levels.end(), [&](auto& level) { return level.m_Group == group; });
    return found == levels.end() ? Level { .m_Group = std::string(group) } : *found;
}

AudioMix::Level AudioMix::Of(std::string_view group)
{
    if (!s_Target)
        return { .m_Group = std::string(group) };
    Level to = LevelIn(s_Target->m_Levels, group);
    double passed = Time::Real() - s_Start;
    if (passed >= s_Seconds || passed < 0)
        return to;
    float part = float(passed / s_Seconds);
    Level from = LevelIn(s_From, group);
    to.m_Volume = Math::Lerp(from.m_Volume, to.m_Volume, part);
    to.m_Brightness = Math::Lerp(from.m_Brightness, to.m_Brightness, part);
    return to;
}

void AudioMix::FadeIn(float seconds)
{
    std::vector<Level> now;
    auto add = [&](const std::vector<Level>& levels) {
        for (auto& level : levels)
            now.push_back(Of(level.m_Group));
    };
    add(s_From);
    if (s_Target)
        add(s_Target->m_Levels);
    s_From = std::move(now);
    s_Target = this;
    s_Start = Time::Real();
    s_Seconds = seconds;
}
