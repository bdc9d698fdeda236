#pragma once
#include "game/ui/UI_Button.h"

// Explains what a login is good for, and begins it.
class UI_PopupFB : public Component {
public:
    void Initialise() {}

private:
    Fields Bound() override { return { FIELD(m_LoginBtn) }; }
    void OnEnable() override;
    void OnLoginBtnClicked();
    void LoggedInSuccessful() { Object().Destroy(); }

    Ref<UI_Button> m_LoginBtn;
};
