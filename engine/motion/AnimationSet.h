#pragma once
#include "engine/assets/Assets.h"
#include "engine/motion/Easing.h"

// What a state moves: one field of an object or component below the animator.
struct AnimationTrack {
    std::string m_Object; // its path from the animator's object; "" for that one
    // Of the object: "position", "rotation", "scale", "active". Of a component: "Image.m_Colour". One part of either:
    // "position.y", "Image.m_Colour.a".
    std::string m_Field;
    // [ [0 1] [0.2 1.1] ]: the time in seconds, then the value: one number, or as many as the field has.
    std::vector<std::vector<float>> m_Keys;
    Easing m_Easing = Easing::InOut; // between two keys
    bool m_FromRest = false; // added to (a scale: multiplied by) what the template gave the field

    Fields Bound();
};

// Calls an operation that components list with ACTION, on every component of the animator's object that has it.
struct AnimationEvent {
    float m_Time = 0;
    std::string m_Call, m_Constant;

    Fields Bound();
};

// "Fire", "!IDLE" or "Walking > 0.1", tested on the animator's parameters.
struct AnimationCondition {
    enum class Test { True, False, Above, Below, Equal, Different };

    std::string m_Parameter;
    Test m_Test = Test::True;
    float m_Value = 0;
    int m_Index = -1; // of the parameter in the set

    bool FromText(std::string_view text);
};

struct AnimationTransition {
    std::string m_To;
    std::vector<AnimationCondition> m_When; // all of them
    bool m_AtEnd = false; // only once the state has played to its end
    float m_Fade = 0; // seconds in which the old pose gives way to the new one

    int m_State = -1; // m_To in the set

    Fields Bound();
};

struct AnimationState {
    std::string m_Name;
    float m_Seconds = 0; // 0: as long as its last key or event
    bool m_Loop = false;
    std::vector<AnimationTrack> m_Tracks;
    std::vector<AnimationEvent> m_Events;
    std::vector<AnimationTransition> m_Next; // the first that holds is taken

    std::vector<int> m_TrackOf; // for each of AnimationSet::m_Moved; -1: this state does not move it

    Fields Bound();
};

// The states between which an animator moves, written in data/Animations/*.data. The first state is the one it starts
// in.
class AnimationSet : public DataAsset {
public:
    // The parameters. They begin at 0, or at a whole number that follows the name: "Lives 3".
    std::vector<std::string> m_Triggers, m_Booleans, m_Integers, m_Floats;
    std::vector<AnimationState> m_States;
    std::vector<AnimationTransition> m_FromAny; // tried first, from every state but the one it leads to

    int FindState(std::string_view name) const; // -1 where there is none
    int FindParameter(std::string_view name) const;

    struct Parameter {
        enum class Kind { Trigger, Bool, Integer, Float };
        std::string name;
        Kind kind;
        float first = 0;
    };
    std::vector<Parameter> m_Parameters;
    // All fields that any state moves.
    struct Moved {
        std::string object, field;
        auto operator<=>(const Moved&) const = default;
    };
    std::vector<Moved> m_Moved;

private:
    Fields Bound() override;
    void OnLoaded() override;
    void FindNames(std::vector<AnimationTransition>& transitions) const;
};
