/*
 * Shows a tap's points with their sign; zero or less takes the loss colours.
 */
#include "game/event/EventScore.h"

COMPONENT(EventScore);

void EventScore::SetDisplay(int score)
{
    myLbl_Score->SetText(fmt::format("{:+}", score));
    if (score > 0)
        return;
    m_Hit->SetActive(false);
    myLbl_Score->SetColour(m_LostColour);
    myLbl_Score->SetOutlineColour(m_LostOutline);
}
