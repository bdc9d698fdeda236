#pragma once
#include "game/core/Singleton.h"

// The island's port, which the first steps of the game open.
class PortController : public Singleton<PortController> {
public:
    void ShowPort(bool value); // shown, it springs up
};
