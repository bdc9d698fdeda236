#include "engine/ui/Controls.h"
#include "engine/ui/Input.h"

COMPONENT(Toggle);
COMPONENT(Slider);
COMPONENT(InputField);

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

void Slider::SetBounds(float lowest, float highest)
{
    m_Lowest = lowest;
    m_Highest = highest;
    SetValue(m_Value);
    Show();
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

// ---- InputField

namespace {
Ref<InputField> s_Writing;

size_t LastLetter(const std::string& text) // where it begins
{
    size_t at = text.size();
    while (at > 0 && (text[--at] & 0xC0) == 0x80) {}
    return at;
}

int CountLetters(std::string_view text)
{
    return int(std::count_if(text.begin(), text.end(), [](char c) { return (c & 0xC0) != 0x80; }));
}
}

Fields InputField::Bound()
{
    return Selectable::Bound()
        + Fields { Field::Of("m_Text", m_Value, false), FIELD(m_MostLetters), FIELD(m_Hidden), FIELD(m_IsFixed),
              Field::Of("m_Label", m_Text, true), OPTIONAL(m_Placeholder), OPTIONAL(m_Mark) };
}

bool InputField::IsAnyWriting()
{
    return s_Writing && s_Writing->IsRunning();
}

void InputField::OnEnable()
{
    Selectable::OnEnable();
    Show();
}

void InputField::OnDisable()
{
    Leave();
    Selectable::OnDisable();
}

void InputField::OnPointerClick(const PointerEvent&)
{
    if (IsInteractable())
        Write();
}

void InputField::Write()
{
    if (s_Writing && s_Writing != this)
        s_Writing->Leave();
    s_Writing = this;
    m_IsWriting = true;
    Show();
}

void InputField::Leave()
{
    if (!std::exchange(m_IsWriting, false))
        return;
    if (s_Writing == this)
        s_Writing = nullptr;
    Show();
    Submitted(m_Value);
}

void InputField::SetText(std::string_view text)
{
    std::string value(text);
    while (m_MostLetters > 0 && CountLetters(value) > m_MostLetters)
        value.erase(LastLetter(value));
    bool changed = value != m_Value;
    m_Value = std::move(value);
    Show();
    if (changed)
        Changed(m_Value);
}

void InputField::OnUpdate()
{
    if (!m_IsWriting)
        return;
    if (GetState() != State::Selected && GetState() != State::Pressed && Input::TouchCount() > 0)
        return Leave(); // something else was touched
    std::string text = m_Value;
    bool isDone = false;
    for (char c : Input::Typed()) {
        if (c == Input::Copy && !m_Hidden && s_Copy)
            s_Copy(m_Value);
        if (m_IsFixed || c == Input::Copy)
            continue;
        if (c == Input::Paste)
            text.clear();
        else if (c == '\b')
            text.erase(LastLetter(text));
        else if (c == '\n')
            isDone = true;
        else
            text += c;
    }
    if (text != m_Value)
        SetText(text);
    bool cursor = std::fmod(Time::Real(), 1.0) < 0.5;
    if (cursor != m_ShowsCursor) {
        m_ShowsCursor = cursor;
        Show();
    }
    if (isDone)
        Leave();
}

void InputField::Show()
{
    if (!m_Text)
        return;
    std::string shown;
    if (m_Hidden)
        for (int i = CountLetters(m_Value); i > 0; --i)
            shown += "•";
    else
        shown = m_Value;
    if (m_Placeholder)
        m_Placeholder->Object().SetActive(m_Value.empty() && !m_IsWriting);
    if (m_Mark)
        m_Mark->SetActive(m_IsWriting);
    m_Text->SetText(shown + (m_IsWriting && m_ShowsCursor && !m_IsFixed ? "|" : ""));
}
