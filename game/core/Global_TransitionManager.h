#pragma once
#include "game/core/Singleton.h"

// Starts the whole game anew, from the loading screen.
class Global_TransitionManager : public Singleton<Global_TransitionManager> {
public:
    // The loading screen takes over at the end of this frame: until then every manager can still be used. What is to be
    // saved is saved as they go.
    void LoadLoadingScene();
};
