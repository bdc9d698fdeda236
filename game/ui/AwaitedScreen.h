#pragma once
#include "engine/scene/Component.h"

// A screen whose answer the game waits for. The back key closes all others; here it does nothing, or gives the answer
// that goes without saying.
class AwaitedScreen : public Component {
public:
    virtual void OnBackKey() {}
};
