#pragma once
#include "game/core/Singleton.h"
#include "game/troops/Repulsor.h"

// Knows the spheres that keep others out.
class AIManager : public Singleton<AIManager> {
public:
    Repulsor::List m_CameraRepulsors, m_Repulsors, m_DynamicAirRepulsors;
};
