#include "game/core/Toolbox.h"
#include "engine/scene/Time.h"

int64_t orlund::Toolbox::currentTimeMillis()
{
    return int64_t(Time::Unix() * 1000);
}
