#pragma once
#include "engine/ui/Controls.h"
#include "game/ui/UI_Button.h"

// Stands between the loading screen and the game until the player has agreed, once on each device. What he has to agree
// to is the template's matter: each edition has a box and a link for every document.
class UI_PrivacyPolicy : public Component {
public:
    static std::string GetText(); // the game's own, which holds where the settings name no page

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnStart() override;
    void OnToggleCheckbox();
    void OnConfirmClicked();
    void OpenLink(int index);
    void ShowPolicy(bool show);

    std::vector<Ref<Toggle>> m_Checkboxes;
    std::vector<Ref<UI_Button>> m_LinkButtons;
    std::vector<std::string> m_LinkSettings; // names of the settings with their addresses
    Ref<UI_Button> m_ConfirmButton, m_PolicyRead;
    Ref<SceneObject> m_Window, m_Policy; // the one hides while the other is read
    Ref<Text> m_PolicyText;
};
