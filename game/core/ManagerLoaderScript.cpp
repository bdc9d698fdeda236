#include "game/core/ManagerLoaderScript.h"
#include "game/core/GlobalEvents.h"

COMPONENT(ManagerLoaderScript);

Fields ManagerLoaderScript::Bound()
{
    return { FIELD(m_UnloadLoadingScreen) };
}

void ManagerLoaderScript::OnEnable()
{
    Listen<&ManagerLoaderScript::UnloadLoadScene>(GlobalEvents::OnLoadSceneDataComplete);
}

void ManagerLoaderScript::OnStart()
{
    GlobalEvents::SendLoadedSpecificSceneEvent("MainScene");
}

void ManagerLoaderScript::UnloadLoadScene()
{
    if (m_UnloadLoadingScreen)
        World::The().Unload("LoadingScreen");
}
