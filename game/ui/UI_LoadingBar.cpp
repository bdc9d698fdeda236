#include "game/ui/UI_LoadingBar.h"
#include "engine/ui/Controls.h"
#include "game/core/GlobalEvents/Loading.h"

COMPONENT(UI_LoadingBar);

Fields UI_LoadingBar::Bound()
{
    return { FIELD(m_LoadingBar) };
}

void UI_LoadingBar::OnEnable()
{
    Listen<&UI_LoadingBar::HandleLoadingUpdates>(GlobalEvents::OnLoadingProgressUpdated);
}

void UI_LoadingBar::HandleLoadingUpdates(float loadingProgress)
{
    m_LoadingBar->SetValue(loadingProgress);
}
