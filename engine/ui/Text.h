#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/Measured.h"

class TextLayout;

// Lines of text in the fonts of the player's language. Understands <color=#RRGGBBAA> or <color=red>, <size=120%>,
// <b> and <i> (which change nothing), <br>, and <sprite=2> for an inline icon; everything else stands as it is written.
class Text : public Graphic, public Measured {
public:
    enum class Align { Left, Middle, Right };
    enum class AlignDown { Top, Middle, Bottom };

    const std::string& GetText() const { return m_Text; }
    void SetText(std::string_view text);
    void SetText(int number) { SetText(std::to_string(number)); }
    float FontSize() const { return m_FontSize; }
    void SetFontSize(float size);
    const Colour& OutlineColour() const { return m_OutlineColour; }
    void SetOutlineColour(const Colour& colour);

    int LineCount() const;
    Vector2 TextSize() const; // of what is written, wrapped as it is now
    int LetterCount() const; // an icon is one
    int VisibleLetters() const { return m_VisibleLetters; }
    void SetVisibleLetters(int count); // for a text that types itself; -1 shows all

    // For a line that is written in: a caret before that letter, or marks what lies between it and another; -1:
    // neither.
    void SetCaret(int letter, int markedFrom = -1);
    int LetterAt(Vector2 position) const; // before which a press there puts the caret

    float Measure(int axis, float width) const override;

    // Looks up what m_TextId names. Set by the game's localisation.
    static inline std::function<std::string(std::string_view id)> s_Find;
    static void SetLanguage(std::string_view language); // "ja": picks fonts and regional forms, for all texts

    Fields Bound() override;

private:
    void OnAwake() override;
    void OnFieldsWritten() override;
    void Draw(Painter& painter) override;
    void TextChanged();
    const TextLayout& LaidOut(Vector2 room) const; // made anew only when something has changed
    float LeftOf(float width) const; // of a line
    void DrawCaret(Painter& painter) const;

    std::string m_Text;
    std::string m_TextId; // of a fixed phrase, in the player's language
    bool m_Capitals = false; // shows that phrase in capitals
    float m_FontSize = 32;
    float m_LeastSize = 0; // shrinks to fit its rectangle, down to this size; 0: it does not
    float m_LineHeight = 1.3f; // of the font size
    Align m_Align = Align::Middle;
    AlignDown m_AlignDown = AlignDown::Middle;
    bool m_Wrap = false;
    bool m_Marks = true; // not where a player has written the text
    Colour m_OutlineColour;
    float m_Outline = 0, m_Drop = 0; // its width, and how far it goes further down
    int m_VisibleLetters = -1;
    int m_Caret = -1, m_MarkedFrom = -1;

    mutable std::shared_ptr<const TextLayout> m_Layout;
    mutable Vector2 m_Room { 0 };
    mutable unsigned m_FontsVersion = 0;
};
