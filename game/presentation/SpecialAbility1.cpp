#include "game/presentation/SpecialAbility1.h"
#include "game/presentation/SoundMusicManager.h"

COMPONENT(SpecialAbility1);

void SpecialAbility1::OnEnable()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISpecialAbility1);
    Start(TapZim());
}

void SpecialAbility1::OnDisable()
{
    SoundMusicManager::Tell(&SoundMusicManager::FadeOutAbility1);
}

Routine SpecialAbility1::TapZim()
{
    for (double end = Time::Game() + m_DestroyDelay; Time::Game() < end;) {
        m_Zim->Tap();
        co_await Seconds(m_TapPause);
    }
    Object().SetActive(false);
}
