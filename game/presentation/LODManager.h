#pragma once
#include "engine/render/Camera.h"
#include "game/core/Singleton.h"
#include "game/presentation/LODController.h"

// Visits a few of the objects with details each frame, so that it costs the same however many there are.
class LODManager : public Singleton<LODManager> {
public:
    void RegisterLODController(Ref<LODController> controller) { m_ActiveControllers.push_back(std::move(controller)); }
    void UnregisterLODController(Ref<LODController> controller);

    std::vector<Ref<LODController>> m_ActiveControllers;
    int m_UpdateCounter = 0; // the next one's turn

private:
    void OnUpdate() override;

    Ref<Camera> m_MainCamera;
};
