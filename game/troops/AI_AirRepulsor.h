#pragma once
#include "game/troops/Repulsor.h"

// Keeps flyers out, and stands still.
class AI_AirRepulsor : public Repulsor {
    List& Others() const override;
};
