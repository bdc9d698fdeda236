/*
 * Hands wording, opacity and tints either to one default text or to a main text with its underlay,
 * which then change together. isUseDefaultText() makes that choice, and finds the default text on
 * the object itself where neither is bound.
 */
#include "game/ui/UI_TextmeshWithUnderlay.h"

COMPONENT(UI_TextmeshWithUnderlay);

Fields UI_TextmeshWithUnderlay::Bound()
{
    return { OPTIONAL(m_Text), OPTIONAL(m_TextUnderlay), OPTIONAL(m_DefaultText), FIELD(m_IsUseDefaultText),
        FIELD(textId) };
}

bool UI_TextmeshWithUnderlay::isUseDefaultText()
{
    if (!m_Text && !m_DefaultText)
        m_DefaultText = Object().Get<Text>(); // not when it wakes: it may be written to before
    // Without a main text the default one is used, whatever the flag says.
    return m_IsUseDefaultText || !m_Text;
}

void UI_TextmeshWithUnderlay::SetText(std::string_view text)
{
    if (isUseDefaultText())
        return m_DefaultText->SetText(text);
    m_Text->SetText(text);
    if (m_TextUnderlay)
        m_TextUnderlay->SetText(text);
}

void UI_TextmeshWithUnderlay::SetText(int number, const Colour& colour)
{
    SetText(number);
    SetTextColours(colour);
}

// The underlay keeps its own colour here, unlike in CrossFadeColor(), which tints both.
void UI_TextmeshWithUnderlay::SetTextColours(const Colour& colour)
{
    (isUseDefaultText() ? m_DefaultText : m_Text)->SetColour(colour);
}

void UI_TextmeshWithUnderlay::SetTextAlpha(float alpha)
{
    if (isUseDefaultText())
        return m_DefaultText->SetOpacity(alpha);
    m_Text->SetOpacity(alpha);
    if (m_TextUnderlay)
        m_TextUnderlay->SetOpacity(alpha);
}

void UI_TextmeshWithUnderlay::CrossFadeColor(const Colour& tint, float seconds)
{
    if (isUseDefaultText())
        return m_DefaultText->FadeTint(tint, seconds);
    for (auto& text : { m_Text, m_TextUnderlay })
        if (text)
            text->FadeTint(tint, seconds);
}

void UI_TextmeshWithUnderlay::Initialise()
{
    // With no textId, the text keeps what it already shows.
    if (!textId.empty())
        SetText(textId);
}
