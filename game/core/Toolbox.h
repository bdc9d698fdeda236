#pragma once
#include <cstdint>

namespace orlund {

// The clock that the publisher's services count by.
class Toolbox {
public:
    static int64_t currentTimeMillis(); // since 1970-01-01 UTC
};

}
