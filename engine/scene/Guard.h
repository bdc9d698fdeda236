#pragma once
#include "engine/base/Log.h"
#include "engine/scene/Component.h"

// Calls into a component. A fault costs this one call, never the game.
template <class Call> void Guarded(const Component& component, std::string_view operation, Call call)
{
    try {
        call();
    } catch (...) {
        ReportFault(fmt::format("{}::{}", component.Type().name, operation));
    }
}
