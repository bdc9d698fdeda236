#include "game/ui/UI_ErrorMessage.h"
#include "game/ui/PlayerUIManager.h"

COMPONENT(UI_ErrorMessage);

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
        alpha = Math::Lerp(alpha, 0.0f, lerpAmount); // ever faster
        m_Plate->SetOpacity(alpha);
        m_Text->SetTextAlpha(alpha);
    }
    m_DisplayTimeRemaining -= Time::Delta();
}
