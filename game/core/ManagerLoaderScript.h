#pragma once
#include "engine/scene/Component.h"

// Ends the loading screen once the island is built.
class ManagerLoaderScript : public Component {
private:
    Fields Bound() override;
    void OnEnable() override;
    void OnStart() override;
    void UnloadLoadScene();

    bool m_UnloadLoadingScreen = false;
};
