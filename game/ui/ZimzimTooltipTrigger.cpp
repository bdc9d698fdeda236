/*
 * A press sends the text's key, the picture and the control's area on the screen to whoever shows
 * tooltips.
 */
#include "game/ui/ZimzimTooltipTrigger.h"
#include "game/core/GlobalEvents/Screens.h"

COMPONENT(ZimzimTooltipTrigger);

void ZimzimTooltipTrigger::OnPointerDown(const PointerEvent&)
{
    Area control = Rect::Of(Object())->ScreenArea();
    if (m_Beside) {
        Area whole = m_Beside->ScreenArea();
        // Only the height is taken over; left and right stay the control's, so the tail still
        // points at it.
        control.min.y = whole.min.y;
        control.max.y = whole.max.y;
    }
    GlobalEvents::SendShowTooltip(m_LocalizationTextString, m_RefImage->ShownSprite(), control);
}
