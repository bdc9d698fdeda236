/*
 * Plays a tower's sounds and voice lines from the audio data found among its parents, and stays
 * silent where there is none. Once m_ToBeDestroyed is set, it counts m_DespawnDuration down and
 * removes the tower.
 */
#include "game/unused/BUILD_DEFTOWER_01.h"

COMPONENT(BUILD_DEFTOWER_01);

Fields BUILD_DEFTOWER_01::Bound()
{
    return { ACTION(StartIdleAudio), ACTION(StartIdleVO), ACTION(StartMoveAudio), ACTION(StartMoveVO),
        ACTION(StartDeathAudio), ACTION(StartDeathVO) };
}

void BUILD_DEFTOWER_01::OnUpdate()
{
    if (!m_ToBeDestroyed)
        return;
    m_DespawnDuration -= Time::Delta();
    // The parent goes, and this object with it. A duration left at 0 ends in the first update.
    if (m_DespawnDuration <= 0)
        Object().Parent()->Destroy();
}

void BUILD_DEFTOWER_01::Sound(AudioClips Unit::* clips)
{
    if (auto sounds = Object().GetInParents<Unit>())
        sounds->PlayAudioAttackDeath((*sounds).*clips);
}
void BUILD_DEFTOWER_01::Speak(AudioClips Unit::* clips)
{
    if (auto sounds = Object().GetInParents<Unit>())
        sounds->PlayAudioAttackDeathVO((*sounds).*clips);
}

void BUILD_DEFTOWER_01::StartIdleAudio()
{
    Sound(&Unit::Idle);
    // Idle and death bring their voice line along; a move doesn't.
    StartIdleVO();
}
void BUILD_DEFTOWER_01::StartDeathAudio()
{
    Sound(&Unit::Death);
    StartDeathVO();
}
