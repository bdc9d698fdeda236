#pragma once
#include "engine/scene/Component.h"
#include "game/world/BuildingUnlockData.h"

// Marks a building that was chosen in the build menu and is not paid for yet. It goes when the player leaves without
// confirming its place.
class UnconfirmedBuildingComponent : public Component {
public:
    BuildingUnlockData m_UnlockData;

private:
    void OnEnable() override;
    void HandleCameraModeChange();
};
