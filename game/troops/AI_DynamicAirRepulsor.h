#pragma once
#include "game/troops/Repulsor.h"

// A pirate carries it with him, so that the others keep their distance.
class AI_DynamicAirRepulsor : public Repulsor {
    List& Others() const override;
};
