#include "game/core/Global_TransitionManager.h"
#include "engine/audio/AudioDevice.h"

COMPONENT(Global_TransitionManager);

void Global_TransitionManager::LoadLoadingScene()
{
    AudioDevice::FadeAway(); // its sources go with their scene
    World::The().Load("LoadingScreen");
}
