#pragma once
#include "game/troops/AI_AirRepulsor.h"

// A sphere that a flyer carries with it, so that others keep their distance.
class AI_DynamicAirRepulsor : public AI_AirRepulsor {
private:
    void OnStart() override;
    void OnDestroy() override;
};
