/*
 * Copies an effect onto the canvas above all screens, caps its particles, and moves it only when a
 * place is given.
 */
#include "game/ui/RewardBurst.h"
#include "engine/motion/ParticleSystem.h"
#include "game/ui/PlayerUIManager.h"

void ShowRewardBurst(const Ref<SceneObject>& effect, int pieces, std::optional<Vector3> place)
{
    auto burst = PlayerUIManager::Instance()->m_FXCanvas->AddCopy(*effect);
    burst->Get<ParticleSystem>()->m_MostParticles = pieces;
    if (place)
        burst->SetPosition(*place);
}
