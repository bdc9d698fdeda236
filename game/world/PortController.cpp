/*
 * Switches the port's object on or off; switching it on also plays a sound, a pop and an effect
 * placed and turned like the port.
 */
#include "game/world/PortController.h"
#include "engine/motion/Tween.h"
#include "game/core/PrefabDataManager.h"
#include "game/presentation/SoundMusicManager.h"

COMPONENT(PortController);

void PortController::ShowPort(bool value)
{
    Object().SetActive(value);
    if (!value)
        return;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISpawnFacility);
    Tween::Pop(&Object(), 0.2f, 1.1f);
    auto flash = Create(PrefabDataManager::Instance()->m_FXFacilitySpawn);
    flash->SetPosition(Object().Position());
    flash->SetRotation(Object().Rotation());
}
