#include "game/ui/UI_Swipe.h"

COMPONENT(UI_Swipe);

void UI_Swipe::OnDragEnd(const PointerEvent& event)
{
    Swiped(event.position.x > event.start.x ? -1 : 1); // the finger takes the page along
}
