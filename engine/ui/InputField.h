#pragma once
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

// A line that the player writes in.
class InputField : public Selectable {
public:
    Event<std::string> Changed, Submitted; // Submitted also when the field is left

    const std::string& GetText() const { return m_Value; }
    void SetText(std::string_view text);
    void SetMostLetters(int count) { m_MostLetters = count; }
    bool IsWriting() const { return m_IsWriting; }
    void Write(); // as if clicked behind its last letter
    void MarkAll(); // what is written next replaces it
    void Leave();

    // Whether any field is written in: the window then takes text.
    static bool IsAnyWriting();
    // Where copied text goes. Set by the program.
    static inline std::function<void(const std::string&)> s_Copy;

    Fields Bound() override;
    void OnPointerClick(const PointerEvent& event) override;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;
    void Take(char32_t letter, std::string_view written);
    void Replace(int from, int to, std::string_view with);
    void MoveTo(int letter);
    void Show();

    std::string m_Value;
    int m_FirstShown = 0; // letter, where the line is longer than its place
    int m_Caret = 0; // before that letter
    int m_MarkedFrom = 0; // up to the caret: what is written next takes the place of these letters
    int m_MostLetters = 0; // 0: any number
    bool m_Hidden = false; // dots in place of letters
    bool m_IsFixed = false; // can only be copied
    Ref<Text> m_Text, m_Placeholder; // "m_Label" in files
    Ref<SceneObject> m_Mark; // shown while it is written in
    bool m_IsWriting = false, m_ShowsCaret = true;
    double m_LastMove = 0; // of the caret, which is seen right after
};
