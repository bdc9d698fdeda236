#pragma once

// How a change runs from its beginning to its end.
enum class Easing {
    Linear,
    In, // quadratic, as are Out and InOut
    Out,
    InOut,
    InCubic,
    OutQuartic,
    InBack, // swings back a little first
    OutBack, // goes a little too far, then settles
    Step, // stays, and jumps at the end
};

// The part of the way, for a part of the time from 0 to 1.
float Ease(Easing easing, float part);
