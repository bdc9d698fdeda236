#include "game/unused/SoundInterface.h"
#include "game/presentation/SoundMusicManager.h"

COMPONENT(SoundInterface);

Fields SoundInterface::Bound()
{
    return { ACTION(PlayUIClick), ACTION(PlayUIBack), ACTION(PlayUIPopup), ACTION(PlayUISelect),
        ACTION(PlayUIHighlight), ACTION(PlayUIZoom), ACTION(PlayUISlideSmall), ACTION(KillAudioBGM) };
}

void SoundInterface::PlayUIClick()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
}
void SoundInterface::PlayUIBack()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIBack);
}
void SoundInterface::PlayUIPopup()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIPopup);
}
void SoundInterface::PlayUISelect()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
}
void SoundInterface::PlayUIHighlight()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIHighlight);
}
void SoundInterface::PlayUIZoom()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIZoom);
}
void SoundInterface::PlayUISlideSmall()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISlideSmall);
}
void SoundInterface::KillAudioBGM()
{
    SoundMusicManager::Tell(&SoundMusicManager::KillAudioBGM);
}
