#pragma once
#include "engine/scene/Routine.h"

// What the player is busy with. Whatever opens or begins by itself asks here and names what it waits for, so that there
// is one list of it.
class Occupation {
public:
    enum Kind {
        Talk = 1, // or the look at what a new level has opened
        TapEvent = 2, // from the press that begins one until its result was read
        Raid = 4,
        Film = 8, // of a prestige
        Advert = 16, // or a purchase
        Screen = 32, // any
        Elsewhere = 64, // than in the normal view: he builds, takes pictures or follows a troop
        Greeting = 128, // one that is still to come
        Loading = 256, // his island comes back, or the game waits for a server
        Everything = 511
    };

    static bool Is(int kinds); // any of them, in this moment
    // Ends once it has been none of them for a moment: what ends may be followed by a dialog that belongs to it.
    static Routine UntilFreeOf(int kinds);
};
