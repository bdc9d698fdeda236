/*
 * Switches the camera's effects to suit the current island skin, at the start and whenever a skin
 * is set.
 */
#include "game/presentation/CameraFXManager.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/world/IslandSkinManager.h"

COMPONENT(CameraFXManager);

void CameraFXManager::OnStart()
{
    UpdateCameraFX();
    ListenForLife<&CameraFXManager::UpdateCameraFX>(GlobalEvents::OnIslandSkinSet);
}

void CameraFXManager::UpdateCameraFX()
{
    // All go off first, so a skin without an entry leaves no effect showing.
    for (auto& effect : m_FXSettings)
        effect.m_FXGameObject->SetActive(false);
    auto shown = std::ranges::find(
        m_FXSettings, IslandSkinManager::Instance()->m_CurrentSkin, &CameraFXSettings::m_IslandSkinEnum);
    if (shown != m_FXSettings.end())
        shown->m_FXGameObject->SetActive(true);
}
