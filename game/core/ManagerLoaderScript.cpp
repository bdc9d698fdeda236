#include "game/core/ManagerLoaderScript.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/GlobalEvents/Loading.h"
#include "game/ui/UI_MainCanvasScript.h"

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
    if (m_UnloadLoadingScreen && World::The().FindScene("LoadingScreen"))
        Start(FadeLoadingScreen());
}

Routine ManagerLoaderScript::FadeLoadingScreen()
{
    constexpr float Length = 0.35f, LongestStep = 1 / 30.0f; // the first frames of the main scene take long
    if (auto screen = UI_MainCanvasScript::Instance()->Object().Get<Group>()) {
        screen->SetTakesPointer(false);
        for (float time = 0; time < Length && screen; time += std::min(Time::RealDelta(), LongestStep)) {
            screen->SetOpacity(1 - time / Length);
            co_await NextFrame();
        }
    }
    World::The().Unload("LoadingScreen");
}
