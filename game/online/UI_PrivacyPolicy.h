#pragma once
#include "engine/ui/Controls.h"
#include "game/ui/UI_Button.h"

// Stands between the loading screen and the game until the player has agreed, once on each device. What he has to agree
// to is the template's matter: each edition has a box and a link for every document.
class UI_PrivacyPolicy : public Component {
private:
    Fields Bound() override;
    void OnEnable() override;
    void OnStart() override;
    void OnToggleCheckbox();
    void OnConfirmClicked();
    void OpenLink(int index);

    std::vector<Ref<Toggle>> m_Checkboxes;
    std::vector<Ref<UI_Button>> m_LinkButtons;
    std::vector<std::string> m_LinkSettings; // names of the settings with their addresses; one without has no link
    Ref<UI_Button> m_ConfirmButton;
};
