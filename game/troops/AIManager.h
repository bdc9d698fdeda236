#pragma once
#include "game/core/Singleton.h"

class AI_AirRepulsor;
class Camera_Repulsor;

// Knows the spheres that keep others out.
class AIManager : public Singleton<AIManager> {
public:
    void AddCameraRepulsor(Ref<Camera_Repulsor> camRepulsor) { m_CameraRepulsors.push_back(std::move(camRepulsor)); }
    void RemoveCameraRepulsor(const Ref<Camera_Repulsor>& camRepulsor);

    std::vector<Ref<Camera_Repulsor>> m_CameraRepulsors;
    std::vector<Ref<AI_AirRepulsor>> m_Repulsors, m_DynamicAirRepulsors; // that stand still, and that pirates carry
};
