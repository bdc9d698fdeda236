#include "engine/ui/Button.h"

COMPONENT(Button);
COMPONENT(Click);

void Button::Click()
{
    if (IsRunning() && IsInteractable())
        Clicked();
}

void Button::OnPointerClick(const PointerEvent&)
{
    Click();
}

// ---- Click

Fields Click::Bound()
{
    return { Field::Of("call", m_Call, false), Field::Of("calls", m_More, false) };
}

void Click::OnAwake()
{
    if (m_Call)
        m_More.insert(m_More.begin(), m_Call);
    auto button = Object().Get<Button>();
    m_HasButton = bool(button);
    for (auto& call : m_More) {
        call.m_FromTemplate = true;
        if (button)
            button->Clicked.Add(call);
    }
}

void Click::OnPointerClick(const PointerEvent&)
{
    for (const auto& call : std::vector(m_More))
        call();
}
