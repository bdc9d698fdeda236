/*
 * Keeps the image's colour from the start, before any toggle, so that each second toggle can
 * restore it; needs an Image on its object.
 */
#include "game/tools/EditorButton_ColorScript.h"

COMPONENT(EditorButton_ColorScript);

void EditorButton_ColorScript::OnStart()
{
    m_Image = Object().Get<Image>();
    m_OriginalColor = m_Image->GetColour();
}

void EditorButton_ColorScript::ToggleColor()
{
    m_ToggleColor = !m_ToggleColor;
    m_Image->SetColour(m_ToggleColor ? Colour { 0, 1, 0 } : m_OriginalColor);
}
