#pragma once
#include "engine/ui/Selectable.h"

class Button : public Selectable {
public:
    Event<> Clicked;

    void Click(); // as if pressed and released

    void OnPointerClick(const PointerEvent& event) override;
};

// Calls an operation when the button beside it is clicked, or the widget or thing itself where there is no button:
//     + Click { call: "/UI_HQ.OnClickTab(0)" }
class Click : public Component, public PointerTarget {
public:
    Fields Bound() override;
    int PointerWants() const override { return m_HasButton ? 0 : Clicks; }
    void OnPointerClick(const PointerEvent& event) override;

private:
    void OnAwake() override;

    Callback<> m_Call;
    std::vector<Callback<>> m_More; // "calls"
    bool m_HasButton = false;
};
