#pragma once
#include "engine/base/Event.h"
#include <string>

// What has just happened, told to whoever cares. A raiser is called right after the change; handlers run inside it, in
// the order in which they subscribed, and see the new state. The events stand by subject, each in a file of this
// folder: include only those that you need, since a new event compiles all who do.
namespace GlobalEvents {
using Text = const std::string&;
}

// An event, the one operation that raises it, and what it carries.
#define EVENT(name, raiser, ...)                         \
    inline Event<__VA_ARGS__> name;                      \
    template <class... Args> void raiser(Args&&... args) \
    {                                                    \
        name.Raise(std::forward<Args>(args)...);         \
    }
