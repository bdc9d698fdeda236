#include "game/core/Global_TransitionManager.h"

COMPONENT(Global_TransitionManager);

void Global_TransitionManager::LoadLoadingScene()
{
    World::The().Load("LoadingScreen");
}
