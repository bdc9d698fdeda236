#include "game/unused/UI_BackButton.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Screen.h"

COMPONENT(UI_BackButton);

void UI_BackButton::OnStart()
{
    float shape = 1 / Screen::Shape();
    auto isShape = [&](float width, float height) { return std::abs(shape - width / height) < 0.01f; };
    float way = isShape(16, 10) ? 145 : isShape(16, 9) ? 240 : 0;
    if (Rect* rect = Rect::Of(Object()))
        rect->SetPosition(rect->Position() - Vector2(way, 0));
}
