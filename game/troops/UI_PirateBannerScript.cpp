#include "game/troops/UI_PirateBannerScript.h"
#include "engine/ui/Canvas.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/GlobalEvents/Troops.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_PirateBannerScript);

void UI_PirateBannerScript::OnStart()
{
    ListenForLife<&UI_PirateBannerScript::DestroyWithoutStarting>(GlobalEvents::OnPrestigeEvent);
}

// It lies over whatever the player opens meanwhile.
void UI_PirateBannerScript::OnUpdate()
{
    bool isHome = PlayerUIManager::Instance()->m_MainCanvas->IsShown() && !UI_Panel::Instance()->IsPopUpShowing();
    Object().Get<Group>()->SetOpacity(isHome);
}

void UI_PirateBannerScript::PlayExplosion()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayExplosion);
}
void UI_PirateBannerScript::PlayRareSpawnSword()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayRareSpawnSword);
}
void UI_PirateBannerScript::PlayRareSpawnZoom()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayRareSpawnZoom);
}

void UI_PirateBannerScript::DestroyMe()
{
    GlobalEvents::SendRareSpawnEventStarted(0);
    Object().Destroy();
}
