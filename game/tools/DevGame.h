#pragma once
#include "engine/base/Log.h"
#include "engine/scene/Component.h"

// Plays the whole game beside the developers' bar, in the server environment in which cheats work. Stands in the scene
// DevGame only, and survives every restart of the game.
class DevGame : public Component {
    void OnAwake() override;
    void OnStart() override { Start(LoadGame()); }
    void OnDestroy() override;
    Routine LoadGame();

    LogLevel m_LowestBefore = Log::s_Lowest;
};
