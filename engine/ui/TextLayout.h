#pragma once
#include "engine/math/Colour.h"
#include "engine/ui/Fonts.h"
#include "engine/ui/LineBreaks.h"
#include <optional>

// A text with its marks read, shaped and broken into lines, in canvas units. It does not depend on the window, so the
// headless game gets the same sizes.
class TextLayout {
public:
    struct Style {
        float size = 32, least = 0; // shrinks down to `least` where it has to; 0: never
        float lineHeight = 1.3f; // of the size
        bool wrap = false;
        bool marks = true; // reads them; else they stand as they are written
    };
    struct Glyph {
        int face; // -1 for an inline icon, its number being the id
        unsigned id;
        int letter; // of the whole text without its marks
        Vector2 place; // of the pen, from the line's left and its middle
        float size;
        std::optional<Colour> colour; // where a mark sets it
    };
    struct Line {
        std::vector<Glyph> glyphs;
        float width = 0;
    };

    TextLayout(std::string_view text, const Style& style, Vector2 room);

    const std::vector<Line>& Lines() const { return m_Lines; }
    int LetterCount() const { return m_LetterCount; } // without marks
    Vector2 Size() const { return m_Size; }
    float FontSize() const { return m_FontSize; }
    float Pitch() const { return m_FontSize * m_Style.lineHeight; } // from line to line
    float NaturalWidth() const { return m_NaturalWidth; } // at full size and never wrapped
    float PlaceOf(int letter) const; // where it begins, from the left; for a single line

    static constexpr float IconSize = 1.25f; // em

private:
    // What stays together on a line: a letter with its marks, or an icon. Lengths are in em.
    struct Cluster {
        std::vector<Glyph> glyphs;
        float advance = 0;
        LineBreak mayBreak = LineBreak::No;
        bool isSpace = false, startsLine = false;
    };
    void Read(std::string_view text);
    bool Break(float size, Vector2 room, bool cutsWords); // into lines; false where it does not fit
    void Balance(Vector2 room);

    Style m_Style;
    std::vector<Cluster> m_Clusters;
    std::vector<Line> m_Lines;
    Vector2 m_Size { 0 };
    float m_FontSize, m_NaturalWidth = 0;
    int m_LetterCount = 0;
    bool m_KeepsPhrases = false;
};
