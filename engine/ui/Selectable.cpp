/*
 * Turns pointer events, selection and enabling into one state of a widget and shows it. The
 * handlers only set flags and call UpdateState(), which picks the state, changes the target image
 * and starts the routine that moves a thick button down or up. At most one widget is selected at a
 * time, held in s_Selected for all of them.
 */
#include "engine/ui/Selectable.h"
#include "engine/ui/Canvas.h"

namespace {
Ref<Selectable> s_Selected;
constexpr float PressDepth = 7; // canvas units
constexpr float PressTime = 0.06f, ReleaseTime = 0.12f;
}

Fields Selectable::Bound()
{
    return { Field::Of("m_Interactable", m_Interactable, false), FIELD(m_IsFinal), FIELD(m_Transition),
        FIELD(m_NormalColour), FIELD(m_HighlightedColour), FIELD(m_PressedColour), FIELD(m_DisabledColour),
        FIELD(m_ColourMultiplier), FIELD(m_FadeDuration), OPTIONAL(m_HighlightedSprite), OPTIONAL(m_PressedSprite),
        OPTIONAL(m_DisabledSprite), FIELD(m_NormalTrigger), FIELD(m_HighlightedTrigger), FIELD(m_PressedTrigger),
        FIELD(m_DisabledTrigger), OPTIONAL(m_TargetImage), FIELD(m_ThickParts), OPTIONAL(m_Content) };
}

// ---- States

bool Selectable::IsInteractable() const
{
    if (!m_Interactable)
        return false;
    // Starts at the object itself: a single Group there or anywhere above that is not interactable
    // switches the widget off.
    for (SceneObject* object = &Object(); object; object = object->Find(".."))
        if (auto group = object->Get<Group>(); group && !group->IsInteractable())
            return false;
    return true;
}

void Selectable::SetInteractable(bool interactable)
{
    m_Interactable = interactable;
    UpdateState(false);
}

void Selectable::Select(Ref<Selectable> widget)
{
    if (s_Selected == widget)
        return;
    auto former = std::exchange(s_Selected, widget);
    if (former) {
        former->m_IsSelected = false;
        former->UpdateState(false);
    }
    if (widget)
        widget->m_IsSelected = true; // seen once the press is over
}

void Selectable::UpdateState(bool instant)
{
    // The first match wins, so a disabled widget never looks pressed. A finger that slides off
    // while down leaves Pressed, and comes back to it on return, since m_IsDown stays set.
    State state = !IsInteractable() ? State::Disabled
        : m_IsDown && m_IsOver      ? State::Pressed
        : m_IsOver                  ? State::Highlighted
        : m_IsSelected              ? State::Selected
                                    : State::Normal;
    // An instant update goes through even in the same state, so that OnEnable() shows the look
    // afresh.
    if (state == m_State && !instant)
        return;
    m_State = state;
    DoStateTransition(state, instant);
    if (!IsRunning())
        return;
    bool isDown = state == State::Pressed;
    // The former routine must end first, or two would write m_Press in turn. The next one starts
    // from the depth reached so far, so a quick tap does not jump.
    m_Pressing.Stop();
    if (instant)
        ShowPress(isDown);
    else if (m_Press != float(isDown))
        m_Pressing = Start(Press(isDown, isDown ? PressTime : ReleaseTime));
}

Selectable::Look Selectable::LookOf(State state) const
{
    switch (state) {
    case State::Normal:
        return { m_NormalColour * m_ColourMultiplier, nullptr, m_NormalTrigger };
    case State::Highlighted:
        return { m_HighlightedColour * m_ColourMultiplier, m_HighlightedSprite, m_HighlightedTrigger };
    case State::Pressed:
        return { m_PressedColour * m_ColourMultiplier, m_PressedSprite, m_PressedTrigger };
    case State::Disabled:
        return { m_DisabledColour * m_ColourMultiplier, m_DisabledSprite, m_DisabledTrigger };
    default:
        return { Colour() * m_ColourMultiplier, nullptr, "" };
    }
}

void Selectable::DoStateTransition(State state, bool instant)
{
    if (!m_TargetImage || !Object().IsShown())
        return;
    Look look = LookOf(state);
    if (m_Transition == Transition::Tint || m_Transition == Transition::Animation)
        m_TargetImage->FadeTint(look.colour, instant ? 0 : m_FadeDuration);
    else if (m_Transition == Transition::Picture)
        m_TargetImage->SetOverrideSprite(look.sprite);
}

// ---- The press of a thick button

Routine Selectable::Press(float to, float seconds)
{
    constexpr float Over = 0.04f; // a released button jumps a little higher than it stands
    float from = m_Press;
    for (float time = 0; time < seconds; time += Time::RealDelta()) {
        float part = time / seconds;
        // Going down is fast at first and slows towards the end: half the time gives 0.75 of the
        // way.
        float eased = to > 0 ? 1 - (1 - part) * (1 - part) : part + Over * 4 * part * (1 - part) * 2;
        ShowPress(from + (to - from) * eased);
        co_await NextFrame();
    }
    // The loop ends before part reaches 1. The exact end value also matters to UpdateState(),
    // which compares m_Press with 0 or 1.
    ShowPress(to);
}

void Selectable::ShowPress(float press)
{
    // The content is moved by the difference, not to a fixed place, so its own position is kept:
    // from 0.25 to 0.75 it sinks by 3.5 units, and the way back to 0 undoes it.
    float moved = press - std::exchange(m_Press, press);
    if (moved == 0)
        return;
    for (auto& part : m_ThickParts)
        if (part)
            part->SetPress(press);
    if (m_Content)
        m_Content->SetLocalPosition(m_Content->LocalPosition() - Vector3(0, moved * PressDepth, 0));
}

// ---- Life and pointer

void Selectable::OnAwake()
{
    if (!m_TargetImage)
        m_TargetImage = Object().Get<Image>();
}

void Selectable::OnEnable()
{
    UpdateState(true);
}

void Selectable::OnDisable()
{
    // Cleared before Select(nullptr), which calls UpdateState() on this same widget and would
    // still find it pressed.
    m_IsDown = m_IsOver = false;
    ShowPress(0);
    if (s_Selected == this)
        Select(nullptr);
}

void Selectable::OnPointerDown(const PointerEvent&)
{
    // A finger that comes down gets no OnPointerEnter() first, so being over the widget is set
    // here as well.
    m_IsDown = m_IsOver = true;
    UpdateState(false);
}

void Selectable::OnPointerUp(const PointerEvent& event)
{
    m_IsDown = false;
    // This can only clear the flag: a mouse let go elsewhere stays off the widget, and one still
    // above it leaves it Highlighted, while a lifted finger ends at Selected or Normal.
    m_IsOver &= event.finger == 0; // the mouse stays above it
    UpdateState(false);
}

void Selectable::OnPointerEnter(const PointerEvent&)
{
    m_IsOver = true;
    UpdateState(false);
}

void Selectable::OnPointerLeave(const PointerEvent&)
{
    m_IsOver = false;
    UpdateState(false);
}
