#include "game/event/EventConfig.h"
#include "engine/base/Strings.h"

namespace {

std::string_view Find(const EventResources::Values& values, std::string_view key)
{
    auto found = values.find(key);
    return found == values.end() ? std::string_view() : found->second;
}

std::optional<float> ToFinite(std::string_view text)
{
    auto number = ToNumber<float>(text);
    return number && std::isfinite(*number) ? number : std::nullopt;
}

int ToCount(std::string_view text)
{
    constexpr float Most = 1e6f;
    return int(std::clamp(ToFinite(text).value_or(0), 0.0f, Most));
}

std::string ToAddress(std::string_view text)
{
    constexpr size_t Shortest = 11;
    return std::string(text.size() < Shortest ? std::string_view() : text);
}

}

std::optional<EventConfig> EventConfig::Read(const EventResources::Values& values)
{
    auto gameTime = ToFinite(Find(values, "EVENT_GAME_TIME"));
    auto pirateCount = ToInt(Find(values, "EVENT_PIRATE_NUM"));
    auto screenLimit = ToInt(Find(values, "EVENT_FIRST_NUM"));
    auto timeOfMore = ToFinite(Find(values, "EVENT_TIME_MORE"));
    auto fullScoreLevel = ToInt(Find(values, "EVENT_HQLV_BASE"));
    if (!gameTime || *gameTime <= 0 || !pirateCount || *pirateCount <= 0 || !screenLimit || !timeOfMore
        || !fullScoreLevel)
        return {};
    EventConfig config { .gameTime = *gameTime,
        .pirateCount = *pirateCount,
        .screenLimit = *screenLimit,
        .timeOfMore = *timeOfMore,
        .fullScoreLevel = *fullScoreLevel,
        .pirateIcon = ToAddress(Find(values, "PATH_ICON_PIRVATE")),
        .advertCount = ToCount(Find(values, "INTER_ADS_COUNT")),
        .advertStep = ToCount(Find(values, "INTER_ADS_TAP_INCREASEMENT")) };
    for (int page = 0; page < PageCount; ++page)
        config.pages[size_t(page)] = ToAddress(Find(values, fmt::format("PATH_CONTENT_{}", page)));
    return config;
}
