#pragma once
#include "engine/scene/Component.h"

// Ends the loading screen once the island is built: it fades, and the game can be played at once.
class ManagerLoaderScript : public Component {
private:
    Fields Bound() override;
    void OnEnable() override;
    void OnStart() override;
    void UnloadLoadScene();
    Routine FadeLoadingScreen();

    bool m_UnloadLoadingScreen = false;
};
