#pragma once
#include "game/ui/UI_Button.h"

// Greys a button out and in again, with its label and icon.
class ButtonScript : public Component {
public:
    void SetClickable(bool isClickable);

private:
    Fields Bound() override;

    Ref<Button> m_Button;
    Ref<UI_TextmeshWithUnderlay> m_Text;
    Ref<Image> m_Icon;
};
