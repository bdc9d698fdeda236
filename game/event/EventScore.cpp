#include "game/event/EventScore.h"

COMPONENT(EventScore);

void EventScore::SetDisplay(int score)
{
    constexpr float Outline = 5;
    myLbl_Score->SetText(fmt::format("{:+}", score));
    if (score > 0)
        return;
    m_Hit->SetActive(false);
    myLbl_Score->SetColour(m_LostColour);
    myLbl_Score->SetOutline(m_LostOutline, Outline);
}
