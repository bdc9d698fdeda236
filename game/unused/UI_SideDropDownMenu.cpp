/*
 * Slides a bar of tools by one open flag, and hides or shows the bar's whole object around edit
 * mode.
 */
#include "game/unused/UI_SideDropDownMenu.h"
#include "engine/motion/Animator.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/presentation/ZimzimCameraManager.h"

COMPONENT(UI_SideDropDownMenu);

void UI_SideDropDownMenu::OnClickPanelArrow()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISlideSmall);
    m_IsPanelOpen = !m_IsPanelOpen;
    m_ToolsBar->Play(m_IsPanelOpen ? "UI_ToolBar_Enter" : "UI_ToolBar_Exit");
}

void UI_SideDropDownMenu::OnClickEditMode()
{
    m_ToolsBar->Object().SetActive(false);
}

void UI_SideDropDownMenu::OnConfirmBuildingComplete()
{
    auto camera = ZimzimCameraManager::Instance();
    // While the camera follows a target, this ends the following and nothing else: the bar and the
    // camera's input stay as they were.
    if (camera->GetCameraMode() == CameraMode::FOLLOW)
        return camera->UnfollowTarget();
    m_ToolsBar->Object().SetActive(true);
    camera->ResetCamera();
    camera->ResetInput();
}
