#include "engine/ui/Controls.h"

COMPONENT(Toggle);
COMPONENT(Slider);

// ---- Toggle

Fields Toggle::Bound()
{
    return Selectable::Bound() + Fields { FIELD(m_IsOn), FIELD(m_OnMarks), FIELD(m_OffMarks), OPTIONAL(m_Knob) };
}

void Toggle::OnEnable()
{
    Selectable::OnEnable();
    ShowMark(true);
}

void Toggle::OnPointerClick(const PointerEvent&)
{
    if (IsInteractable())
        SetOn(!m_IsOn);
}

void Toggle::SetOn(bool on)
{
    if (m_IsOn == on)
        return;
    SetOnSilently(on);
    Changed(on);
}

void Toggle::SetOnSilently(bool on)
{
    m_IsOn = on;
    ShowMark(false);
}

void Toggle::ShowMark(bool instant)
{
    for (auto& mark : m_OnMarks)
        mark->SetActive(m_IsOn);
    for (auto& mark : m_OffMarks)
        mark->SetActive(!m_IsOn);
    if (!m_Knob)
        return;
    m_Sliding.Stop();
    if (instant || !IsRunning())
        ShowKnob(m_IsOn);
    else
        m_Sliding = Start(SlideKnob());
}

Routine Toggle::SlideKnob()
{
    constexpr float Duration = 0.14f;
    float from = m_KnobPart, to = m_IsOn;
    for (float time = 0; time < Duration; time += Time::RealDelta()) {
        float left = 1 - time / Duration;
        ShowKnob(from + (to - from) * (1 - left * left));
        co_await NextFrame();
    }
    ShowKnob(to);
}

void Toggle::ShowKnob(float part)
{
    m_KnobPart = part;
    m_Knob->SetAnchors({ { part, 0.5f }, { part, 0.5f } });
    m_Knob->SetPivot({ part, 0.5f });
    m_Knob->SetPosition(Vector2(0));
}

// ---- Slider

Fields Slider::Bound()
{
    return Selectable::Bound()
        + Fields { FIELD(m_Value), FIELD(m_Lowest), FIELD(m_Highest), FIELD(m_WholeNumbers), OPTIONAL(m_Fill),
              OPTIONAL(m_Handle) };
}

void Slider::OnEnable()
{
    Selectable::OnEnable();
    Show();
}

void Slider::OnFieldsWritten()
{
    Selectable::OnFieldsWritten();
    Show();
}

float Slider::Part() const
{
    return m_Highest == m_Lowest ? 0 : (m_Value - m_Lowest) / (m_Highest - m_Lowest);
}

void Slider::SetValue(float value)
{
    value = std::clamp(m_WholeNumbers ? std::round(value) : value, m_Lowest, std::max(m_Lowest, m_Highest));
    if (std::exchange(m_Value, value) == value)
        return;
    Show();
    Changed(value);
}

void Slider::Show()
{
    float part = Part();
    if (m_Fill)
        m_Fill->FillPart(part);
    if (m_Handle)
        m_Handle->SetAnchors({ { part, 0.5f }, { part, 0.5f } });
}

void Slider::OnPointerDown(const PointerEvent& event)
{
    Selectable::OnPointerDown(event);
    MoveTo(event.position);
}

void Slider::OnDrag(const PointerEvent& event)
{
    MoveTo(event.position);
}

void Slider::MoveTo(Vector2 position)
{
    if (!m_Handle || !IsInteractable())
        return; // a bar without a handle only shows
    const Rect& track = *Rect::Of(*m_Handle->Object().Find(".."));
    Area bounds = track.Bounds();
    float part = (track.ToLocal(position).x - bounds.min.x) / std::max(bounds.Size().x, 1.0f);
    SetValue(m_Lowest + (m_Highest - m_Lowest) * Math::Clamp01(part));
}
