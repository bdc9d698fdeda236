#include "game/presentation/SpecialAbility3.h"
#include "game/presentation/SoundMusicManager.h"

COMPONENT(SpecialAbility3);

void SpecialAbility3::OnEnable()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISpecialAbility3);
}

void SpecialAbility3::OnDisable()
{
    SoundMusicManager::Tell(&SoundMusicManager::FadeOutAbility3);
}
