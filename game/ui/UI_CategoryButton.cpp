/*
 * Switches the chosen look on or off and scales the icon to match, but only when the choice really
 * changes.
 */
#include "game/ui/UI_CategoryButton.h"
#include "engine/motion/Tween.h"

COMPONENT(UI_CategoryButton);

Fields UI_CategoryButton::Bound()
{
    return UI_Button::Bound() + Fields { FIELD(m_Chosen), FIELD(m_ChosenScale) };
}

void UI_CategoryButton::SetChosen(bool chosen)
{
    // The exchange stores the new value and returns the old one, so a repeated call doesn't start
    // the tween again.
    if (std::exchange(m_IsChosen, chosen) == chosen)
        return;
    constexpr float Growth = 0.18f;
    m_Chosen->SetActive(chosen);
    Tween::Scale(&iconImage->Object(), Vector3(chosen ? m_ChosenScale : 1), Growth).With(Easing::OutBack);
}
