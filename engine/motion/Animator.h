#pragma once
#include "engine/motion/AnimatedField.h"
#include "engine/motion/AnimationSet.h"

class Animator;

// Something that happens when an animator enters or leaves a state. Stands on the animator's object.
class StateBehaviour : public Component {
public:
    std::string m_State; // "": every state

    virtual void OnStateEntered(Animator&) {}
    virtual void OnStateLeft(Animator&) {}

protected:
    Fields Bound() override;
};

// Moves its object and what lies below it through the states of an AnimationSet. Names that the set does not know
// change nothing. Parameters that are set while the object is hidden hold when it is shown; the set's first state then
// begins anew, unless Play named another one meanwhile.
class Animator : public Component {
public:
    void SetTrigger(std::string_view name); // stays set until a transition uses it
    void ResetTrigger(std::string_view name);
    void SetBool(std::string_view name, bool value);
    void SetInteger(std::string_view name, int value);
    void SetFloat(std::string_view name, float value);
    bool GetBool(std::string_view name) const; // unknown ones are false or 0
    int GetInteger(std::string_view name) const;
    float GetFloat(std::string_view name) const;
    bool HasParameter(std::string_view name) const;

    // Enters a state at once, at a part of its length from 0 to 1.
    void Play(std::string_view state, float part = 0);

    std::string_view State() const; // "" while hidden
    bool IsIn(std::string_view state) const { return State() == state; }
    float StateSeconds() const; // its length
    float StatePart() const; // how much of it has been played; above 1 in later rounds of a loop
    bool HasEnded() const; // the state does not loop, and has been played to its end

    float m_Speed = 1; // 0 holds it; its pose is still written in each frame
    bool m_OnRealTime = false; // goes on while game time is halted
    bool m_StartAnywhere = false; // in the first state, so that many of a kind do not move as one
    Ref<AnimationSet> m_Animations;

    Event<std::string_view> StateEntered, StateLeft;

private:
    using Kind = AnimationSet::Parameter::Kind;

    Fields Bound() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnAnimate() override;

    struct Moved {
        AnimatedField field;
        Vector4 rest { 0 }, now { 0 }, before { 0 }; // `before`: when the present state was entered
    };

    void AddValues();
    void Set(std::string_view name, Kind kind, float value);
    float Get(std::string_view name, Kind kind) const;
    void FindFields();
    void Enter(int state, float part, float fade);
    bool TakeTransition(const std::vector<AnimationTransition>& transitions);
    bool Holds(const AnimationTransition& transition) const;
    void CallEvents(double from, double to, bool fromStart);
    void WritePose();

    std::vector<float> m_Values; // of the parameters
    std::vector<Moved> m_Moved; // as in the set
    int m_State = -1, m_StateWhenShown = -1;
    float m_PartWhenShown = 0;
    double m_Time = 0; // played of the present state
    float m_Fade = 0, m_FadeTime = 0;
    int m_Entries = 0; // of states so far: tells whether a call has led to another state
    bool m_AtStart = false; // nothing of the state has been played, not even events at 0
    bool m_LetGo = false; // fields that the state does not move have been brought to rest
};
