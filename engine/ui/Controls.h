#pragma once
#include "engine/ui/Selectable.h"

// On or off, each with marks that are shown only then; a knob slides between the ends of its parent.
class Toggle : public Selectable {
public:
    Event<bool> Changed;

    bool IsOn() const { return m_IsOn; }
    void SetOn(bool on); // tells
    void SetOnSilently(bool on);

    Fields Bound() override;
    void OnPointerClick(const PointerEvent& event) override;

private:
    void OnEnable() override;
    void ShowMark(bool instant);
    Routine SlideKnob();
    void ShowKnob(float part); // of the way to "on"

    bool m_IsOn = true;
    std::vector<Ref<SceneObject>> m_OnMarks, m_OffMarks;
    Ref<Rect> m_Knob;
    float m_KnobPart = 0;
    RunningRoutine m_Sliding;
};

// A bar or a knob on a line: a value between two bounds.
class Slider : public Selectable {
public:
    Event<float> Changed;

    float Value() const { return m_Value; }
    void SetValue(float value); // clamped; tells when it is another one
    float Part() const; // of the way from lowest to highest

    Fields Bound() override;
    int PointerWants() const override { return Clicks | Drags; }
    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

private:
    void OnEnable() override;
    void OnFieldsWritten() override;
    void MoveTo(Vector2 position);
    void Show();

    float m_Value = 0, m_Lowest = 0, m_Highest = 1;
    bool m_WholeNumbers = false;
    Ref<Rect> m_Fill, m_Handle; // span or stand at the value's part of their parent
};
