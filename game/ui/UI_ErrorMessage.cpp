/*
 * Counts its display time down each frame, then fades plate and text together and, once hardly
 * visible, leaves the list of PlayerUIManager and destroys itself.
 */
#include "game/ui/UI_ErrorMessage.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Screen.h"
#include "game/ui/PlayerUIManager.h"

COMPONENT(UI_ErrorMessage);

void UI_ErrorMessage::Init(std::string_view content)
{
    m_MessageContents = content;
    m_Text->SetText(content);
    // One that is too long shrinks: its plate stays on the island.
    constexpr float Beside = 136; // canvas units: the plate's ends, and a little sky
    Rect& line = m_Text->GetRect();
    // Pixels divided by the unit give canvas units: a view of 1080 pixels at a unit of 2 is 540
    // wide and leaves 404 for the text.
    float room = Screen::View().Size().x / Screen::Unit() - Beside;
    if (m_Text->Measure(0, 0) <= room)
        return;
    // The automatic fit goes first, or it would work against the fixed width.
    line.SetFit(Rect::Fit::None);
    line.SetWidth(room);
}

void UI_ErrorMessage::ShowAnew()
{
    m_DisplayTimeRemaining = DisplayTime;
    Tween::Pop(&Object(), 1, 1.07f);
}

void UI_ErrorMessage::OnUpdate()
{
    constexpr float Unseen = 0.05f;
    if (m_DisplayTimeRemaining <= 0) {
        float alpha = m_Plate->GetColour().a;
        if (alpha <= Unseen) {
            PlayerUIManager::Tell(&PlayerUIManager::RemoveMessageFromList, *this);
            Object().Destroy();
        }
        lerpAmount += Time::Delta();
        // The growing share is taken from an alpha already lowered: with frames of 0.02 seconds, 1
        // becomes 0.98, 0.941, 0.884.
        alpha = Math::Lerp(alpha, 0.0f, lerpAmount); // ever faster
        m_Plate->SetOpacity(alpha);
        m_Text->SetOpacity(alpha);
    }
    m_DisplayTimeRemaining -= Time::Delta();
}
