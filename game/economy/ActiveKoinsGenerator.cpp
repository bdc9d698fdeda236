/*
 * Adds the component to KoinsGenerationManager while it is enabled and takes it out when it is
 * disabled.
 */
#include "game/economy/ActiveKoinsGenerator.h"
#include "game/economy/KoinsGenerationManager.h"

COMPONENT(ActiveKoinsGenerator);

void ActiveKoinsGenerator::OnEnable()
{
    KoinsGenerationManager::AddActiveKoinsGenerator(*this);
}
void ActiveKoinsGenerator::OnDisable()
{
    KoinsGenerationManager::RemoveActiveKoinsGenerator(*this);
}
