#include "game/core/LoadingScreen_Script.h"
#include "game/core/GlobalEvents.h"

COMPONENT(LoadingScreen_Script);

Fields LoadingScreen_Script::Bound()
{
    return { OPTIONAL(m_PrivacyPopupPrefab), FIELD(m_NotificationID) };
}

void LoadingScreen_Script::OnStart()
{
    m_StartLoadingTimestamp = Time::Unix();
    Start(Boot());
}

Routine LoadingScreen_Script::Boot()
{
    SceneLoad main = World::The().Load("MainScene", { .beside = true, .held = true });
    while (main.Progress() < 0.9f) {
        GlobalEvents::SendLoadingProgressUpdated(main.Progress());
        co_await EndOfFrame();
    }
    GlobalEvents::SendLoadingProgressUpdated(1);
    main.Activate();
}

void LoadingScreen_Script::OnDestroy() {}
