/*
 * Moves the object's scale between 1 and 1.04 on a cosine of 0.9 seconds, and holds it at 1 while
 * the button can't be pressed or the component is off.
 */
#include "game/ui/UI_Swell.h"
#include "engine/ui/Selectable.h"

COMPONENT(UI_Swell);

void UI_Swell::OnUpdate()
{
    constexpr float Period = 0.9f, Most = 0.04f;
    auto button = Object().Get<Selectable>();
    m_Time = button->IsInteractable() ? std::fmod(m_Time + Time::Delta(), Period) : 0;
    Object().SetLocalScale(Vector3(1 + Most * (0.5f - 0.5f * std::cos(m_Time / Period * 2 * Math::Pi))));
}

void UI_Swell::OnDisable()
{
    m_Time = 0;
    Object().SetLocalScale(Vector3(1));
}
