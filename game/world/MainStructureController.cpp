/*
 * Switches the sub-objects on or off together; showing them adds an effect at each one's place and
 * a single sound for all, while hiding is silent.
 */
#include "game/world/MainStructureController.h"
#include "game/core/PrefabDataManager.h"
#include "game/presentation/SoundMusicManager.h"

COMPONENT(MainStructureController);

void MainStructureController::ShowSubObjects(bool value)
{
    for (auto& object : m_SubObjects) {
        object->SetActive(value);
        if (value)
            Create(PrefabDataManager::Instance()->m_FXIslandSmolUnlock)->SetPosition(object->Position());
    }
    if (value)
        SoundMusicManager::Tell(&SoundMusicManager::PlayUISpawnFacility);
}
