#pragma once
#include "engine/scene/Component.h"

// Tells after a while that its tile can be deployed on, and is then gone.
class Tile_NewDeploymentTimer : public Component {
public:
    Fields Bound() override { return { FIELD(m_DeployDelay) }; }

    float m_DeployDelay = 0; // seconds

private:
    void OnUpdate() override;
};
