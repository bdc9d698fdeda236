/*
 * Dims a button's image, label and icon to half opacity while it can't be clicked, passing over
 * whichever of them the scene leaves unassigned.
 */
#include "game/unused/ButtonScript.h"

COMPONENT(ButtonScript);

Fields ButtonScript::Bound()
{
    return { OPTIONAL(m_Button), OPTIONAL(m_Text), OPTIONAL(m_Icon), ACTION(SetClickable) };
}

void ButtonScript::SetClickable(bool isClickable)
{
    float alpha = isClickable ? 1 : 0.5f;
    if (m_Button) {
        if (auto image = m_Button->TargetImage())
            image->SetOpacity(alpha);
        m_Button->SetInteractable(isClickable);
    }
    if (m_Text)
        m_Text->SetOpacity(alpha);
    if (m_Icon)
        m_Icon->SetOpacity(alpha);
}
