#include "game/ui/UI_PageMargin.h"
#include "engine/ui/Screen.h"
#include "game/ui/ScreenShape.h"

COMPONENT(UI_PageMargin);

void UI_PageMargin::OnEnable()
{
    Listen<&UI_PageMargin::Fit>(Screen::Resized);
    Fit();
}

void UI_PageMargin::Fit()
{
    Rect::Of(Object())->SetOffsets({ 0, 0 }, { 0, -ScreenShape::Instance()->Margin() });
}
