/*
 * Draws one clip at random moments of creation only: the player's setting is read once, in
 * OnAwake, and a later change doesn't reach an effect that already exists.
 */
#include "game/presentation/Audio_ExplosionTrigger.h"
#include "game/player/PlayerPreferenceInterface.h"

COMPONENT(Audio_ExplosionTrigger);

void Audio_ExplosionTrigger::OnAwake()
{
    if (PlayerPreferenceInterface::HasInstance() && !PlayerPreferenceInterface::Instance()->IsSfxOn())
        return;
    audioSource = Object().Get<AudioSource>();
    if (!audioSource || audioClips.empty())
        return;
    audioSource->m_Clip = DrawClip(audioClips);
    audioSource->m_PlayOnAwake = true;
    audioSource->Play(); // where it was enabled before this
}
