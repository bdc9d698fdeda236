#pragma once
#include "game/ui/UI_Button.h"

// The bar along the upper edge: the player's name and the menu buttons. It also leads the HUD from one layout to
// another: the normal one, the one for building, and the one for taking pictures.
class UI_TopBar : public Component {
public:
    void OnClickEditMode();
    void OnClickCameraMode();
    void OnBackButtonPressed(); // ends a follow first, and the layout next
    void OnAutoBack(); // the same, when nobody has pressed anything
    void OnResetCameraButtonPressed();
    void SetupUIForEditMode();
    void SetName(std::string_view newName) { m_PlayerName->SetText(newName); }
    void UpdateTopBarVisibility(bool isVisible); // for a screenshot

    Ref<UI_Button> m_ResetCameraButton, m_BackButton, m_InventoryButton;

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnAutoCameraMode();

    void ShowMenu(bool show);
    void EnterCameraMode();
    void KeepMenuStill();
    void RestoreNormalLayout();

    Ref<UI_TextmeshWithUnderlay> m_PlayerName;
    Ref<SceneObject> m_PlayerNameBacking, m_BonusBar;
    Ref<UI_Button> m_AchievementsButton, m_CalendarButton, m_MailButton, m_SettingsButton;
    Ref<Image> m_TopBarBackground;
};
