#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"

// What buttons, toggles, sliders and input fields have in common: states, and how they show.
class Selectable : public Component, public PointerTarget {
public:
    enum class State { Normal, Highlighted, Pressed, Selected, Disabled };
    enum class Transition { None, Tint, Picture, Animation };

    bool IsInteractable() const; // also its groups
    void SetInteractable(bool interactable);
    State GetState() const { return m_State; }
    bool IsFinal() const { return m_IsFinal; }
    void SetFinal(bool isFinal) { m_IsFinal = isFinal; }
    Ref<Image> TargetImage() const { return m_TargetImage; }

    // Makes it the one that was chosen last; none takes the mark from the one that has it.
    static void Select(Ref<Selectable> widget);

    Fields Bound() override;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerLeave(const PointerEvent& event) override;

protected:
    struct Look {
        Colour colour; // with the multiplier
        Ref<Sprite> sprite;
        std::string_view trigger;
    };
    Look LookOf(State state) const;
    // Shows a state. `instant`: without a fade, as when the widget has just appeared.
    virtual void DoStateTransition(State state, bool instant);
    void OnAwake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFieldsWritten() override { UpdateState(false); }
    void UpdateState(bool instant);
    bool IsSelected() const { return m_IsSelected; }

    Transition m_Transition = Transition::Tint;
    Colour m_NormalColour, m_PressedColour, m_DisabledColour;
    static constexpr Colour Lighter { 1.1f, 1.1f, 1.1f };
    Colour m_HighlightedColour = Lighter;
    float m_ColourMultiplier = 1, m_FadeDuration = 0.1f;
    Ref<Sprite> m_HighlightedSprite, m_PressedSprite, m_DisabledSprite;
    std::string m_NormalTrigger = "Normal", m_HighlightedTrigger = "Highlighted", m_PressedTrigger = "Pressed",
                m_DisabledTrigger = "Disabled";
    Ref<Image> m_TargetImage; // its own object's when not given

private:
    friend class Group;
    Routine Press(float to, float seconds);
    void ShowPress(float press);

    bool m_Interactable = true;
    bool m_IsFinal = false; // what it does costs something or can't be undone: no double click presses it unseen
    std::vector<Ref<Image>> m_ThickParts; // go down while it is pressed
    Ref<SceneObject> m_Content; // moves with them
    State m_State = State::Normal;
    bool m_IsDown = false, m_IsOver = false, m_IsSelected = false;
    float m_Press = 0;
    RunningRoutine m_Pressing;
};
