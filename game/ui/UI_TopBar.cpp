/*
 * Switches the HUD between its normal, building and picture layouts, on a button press or on a
 * global event. ShowMenu() swaps the menu for the back button, and the entering methods then tell
 * the rest of the game: the mode's event, the screenshot canvas, the camera and the build menu.
 * Leaving either layout goes through RestoreNormalLayout(), where a camera that follows something
 * may first be released.
 */
#include "game/ui/UI_TopBar.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/core/GlobalEvents/Camera.h"
#include "game/core/GlobalEvents/Troops.h"
#include "game/core/Global_GameSettings.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/ui/PlayerUIManager.h"

COMPONENT(UI_TopBar);

Fields UI_TopBar::Bound()
{
    return { FIELD(m_PlayerName), FIELD(m_PlayerNameBacking), OPTIONAL(m_BonusBar), OPTIONAL(m_ResetCameraButton),
        FIELD(m_BackButton), FIELD(m_InventoryButton), FIELD(m_AchievementsButton), FIELD(m_CalendarButton),
        FIELD(m_MailButton), FIELD(m_SettingsButton), FIELD(m_TopBarBackground), ACTION(OnClickEditMode),
        ACTION(OnClickCameraMode), ACTION(OnBackButtonPressed), ACTION(OnAutoBack),
        ACTION(OnResetCameraButtonPressed) };
}

void UI_TopBar::OnEnable()
{
    // A purchase runs the button's own handler, so it makes the click sound too. A reward goes
    // through OnAutoCameraMode(), which is silent and may do nothing.
    Listen<&UI_TopBar::OnClickCameraMode>(GlobalEvents::OnBuyTroop);
    Listen<&UI_TopBar::OnAutoCameraMode>(GlobalEvents::OnGetTroopAsReward);
    Listen<&UI_TopBar::OnAutoBack>(GlobalEvents::OnGetTroopAsRewardEnd);
    Listen<&UI_TopBar::SetupUIForEditMode>(GlobalEvents::OnModifyBuildings);
}

void UI_TopBar::ShowMenu(bool show)
{
    for (auto& button : { m_AchievementsButton, m_CalendarButton, m_MailButton, m_InventoryButton, m_SettingsButton })
        button->SetActive(show);
    m_PlayerNameBacking->SetActive(show);
    m_PlayerName->Object().SetActive(show);
    if (m_BonusBar)
        m_BonusBar->SetActive(show);
    // The back button is there exactly when the menu isn't.
    m_BackButton->SetActive(!show);
    if (m_ResetCameraButton) // without the menu the island has the whole window
        Rect::Of(m_ResetCameraButton->Object())->HangOn(show ? Screen::Part::View : Screen::Part::Window);
    // On in both layouts, which also brings the background back after
    // UpdateTopBarVisibility(false).
    m_TopBarBackground->Object().SetActive(true);
}

// ---- To the layout for building

void UI_TopBar::SetupUIForEditMode()
{
    // Changes only what is on the screen. When OnModifyBuildings leads here, no mode event is sent
    // and the camera keeps its mode; OnClickEditMode() adds those.
    ShowMenu(false);
    PlayerUIManager::Tell(&PlayerUIManager::UpdateShareScreenshotCanvasVisibility, false);
}

void UI_TopBar::OnClickEditMode()
{
    SetupUIForEditMode();
    // Has to go out before KeepMenuStill() below, which counts on the build menu having heard of
    // the new mode.
    GlobalEvents::SendEnterEditMode();
    auto camera = ZimzimCameraManager::Instance();
    camera->ResetCameraAnchor();
    camera->ResetCameraAngle();
    camera->SetCameraMode(CameraMode::EDIT);
    KeepMenuStill();
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
}

// ---- To the layout for pictures

void UI_TopBar::EnterCameraMode()
{
    ShowMenu(false);
    GlobalEvents::SendEnterCameraMode();
    PlayerUIManager::Tell(&PlayerUIManager::UpdateShareScreenshotCanvasVisibility, true);
    ZimzimCameraManager::Instance()->SetCameraMode(CameraMode::PICTURE);
    KeepMenuStill();
}

void UI_TopBar::OnClickCameraMode()
{
    EnterCameraMode();
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
}

void UI_TopBar::OnAutoCameraMode()
{
    // Several rewards in a row enter the mode once: after the first the camera is no longer
    // STATIC.
    if (ZimzimCameraManager::Instance()->GetCameraMode() == CameraMode::STATIC) // else he is there already
        EnterCameraMode();
}

// The build menu has heard of the new mode by now. If that opened it, closing it at the end shows nothing.
void UI_TopBar::KeepMenuStill()
{
    PlayerUIManager::Tell(&PlayerUIManager::KeepOpenMenuStill);
}

// ---- And back

void UI_TopBar::OnBackButtonPressed()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIBack);
    auto camera = ZimzimCameraManager::Instance();
    // While the camera follows something, the first press only lets go of it and the second
    // restores the layout. With the setting on, one press restores the layout at once.
    if (camera->GetCameraMode() == CameraMode::FOLLOW
        && !Global_GameSettings::Instance()->m_CameraModeBackButtonExitsImmediatelyAlways)
        camera->UnfollowTarget();
    else
        RestoreNormalLayout();
}

// Makes no sound and doesn't ask the setting, so a follow is always released first and the layout
// stays as it is for that call.
void UI_TopBar::OnAutoBack()
{
    auto camera = ZimzimCameraManager::Instance();
    if (camera->GetCameraMode() == CameraMode::FOLLOW)
        camera->UnfollowTarget();
    else
        RestoreNormalLayout();
}

void UI_TopBar::RestoreNormalLayout()
{
    ShowMenu(true);
    // ShowMenu() doesn't switch this button on, and UpdateTopBarVisibility() may have switched it
    // off.
    m_ResetCameraButton->SetActive(true);
    PlayerUIManager::Tell(&PlayerUIManager::UpdateShareScreenshotCanvasVisibility, false);
    ZimzimCameraManager::Instance()->ResetCamera();
    ZimzimCameraManager::Instance()->ResetInput();
    // Sent on the way out of the picture layout as well, so a listener can't take it to mean that
    // the player was building.
    GlobalEvents::SendExitEditMode();
}

void UI_TopBar::OnResetCameraButtonPressed()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUICameraReset);
    ZimzimCameraManager::Instance()->ResetCameraAnchor();
    ZimzimCameraManager::Instance()->ResetCameraAngle();
}

// With true the back button appears whatever the layout, so this suits a layout that had it
// before. The menu buttons and the name aren't touched.
void UI_TopBar::UpdateTopBarVisibility(bool isVisible)
{
    m_TopBarBackground->Object().SetActive(isVisible);
    m_BackButton->SetActive(isVisible);
    m_ResetCameraButton->SetActive(isVisible);
}
