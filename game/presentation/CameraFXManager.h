#pragma once
#include "game/core/Singleton.h"
#include "game/world/IslandSkinData.h"

struct CameraFXSettings {
    Fields Bound() { return { FIELD(m_IslandSkinEnum), FIELD(m_FXGameObject) }; }

    IslandSkinEnum m_IslandSkinEnum = IslandSkinEnum::BASIC;
    Ref<SceneObject> m_FXGameObject;
};

// Shows before the camera what goes with the island's look: snow, petals, leaves.
class CameraFXManager : public Singleton<CameraFXManager> {
public:
    Fields Bound() override { return { FIELD(m_FXSettings) }; }

    void UpdateCameraFX();

    std::vector<CameraFXSettings> m_FXSettings; // the first of a look counts

private:
    void OnStart() override;
};
