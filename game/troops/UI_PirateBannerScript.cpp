#include "game/troops/UI_PirateBannerScript.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/GlobalEvents/Troops.h"
#include "game/presentation/SoundMusicManager.h"

COMPONENT(UI_PirateBannerScript);

void UI_PirateBannerScript::OnStart()
{
    ListenForLife<&UI_PirateBannerScript::DestroyWithoutStarting>(GlobalEvents::OnPrestigeEvent);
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
