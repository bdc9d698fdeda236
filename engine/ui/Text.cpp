/*
 * Shows a text, with its caret, outline and inline icons. Sizes, letter positions and drawing all
 * go through LaidOut, which keeps one layout and makes it anew only when the room or the fonts
 * change or TextChanged has dropped it. Setters that alter the layout therefore call TextChanged,
 * while those that alter only the look call Changed.
 */
#include "engine/ui/Text.h"
#include "engine/base/Strings.h"
#include "engine/ui/Painter.h"
#include "engine/ui/TextLayout.h"

COMPONENT(Text);

Fields Text::Bound()
{
    return Graphic::Bound()
        + Fields { FIELD(m_Text), FIELD(m_TextId), FIELD(m_Capitals), FIELD(m_FontSize), FIELD(m_LeastSize),
              FIELD(m_LineHeight), FIELD(m_Align), FIELD(m_AlignDown), FIELD(m_Wrap), FIELD(m_Marks),
              FIELD(m_OutlineColour), FIELD(m_Outline), FIELD(m_Drop), FIELD(m_VisibleLetters) };
}

// The fonts are switched first, so that the texts are laid out with the new ones. Phrases are not
// looked up again here; OnAwake does that.
void Text::SetLanguage(std::string_view language)
{
    Fonts::SetLanguage(language);
    for (auto& text : World::The().FindAll<Text>(true))
        text->TextChanged();
}

void Text::OnAwake()
{
    Graphic::OnAwake();
    // Without an id or a function to look it up, the text stays as it was written.
    if (m_TextId.empty() || !s_Find)
        return;
    std::string phrase = s_Find(m_TextId);
    SetText(m_Capitals ? ToUpper(phrase) : phrase);
}

void Text::OnFieldsWritten()
{
    TextChanged();
}

void Text::TextChanged()
{
    // The layout goes before the rectangle hears of it, since a rectangle that fits its content
    // may measure the text again.
    m_Layout = nullptr;
    Changed();
    if (GetRect().GetFit() != Rect::Fit::None)
        GetRect().Changed();
}

void Text::SetText(std::string_view text)
{
    if (m_Text == text)
        return;
    m_Text = text;
    TextChanged();
}

void Text::SetFontSize(float size)
{
    if (std::exchange(m_FontSize, size) != size)
        TextChanged();
}

void Text::SetOutlineColour(const Colour& colour)
{
    if (std::exchange(m_OutlineColour, colour) != colour)
        Changed();
}

void Text::SetVisibleLetters(int count)
{
    if (std::exchange(m_VisibleLetters, count) != count)
        Changed();
}

void Text::SetCaret(int letter, int markedFrom)
{
    if (m_Caret == letter && m_MarkedFrom == markedFrom)
        return;
    m_Caret = letter;
    m_MarkedFrom = markedFrom;
    Changed();
}

// ---- Size

const TextLayout& Text::LaidOut(Vector2 room) const
{
    // A text that neither wraps nor shrinks looks the same in every room.
    if (!m_Wrap && m_LeastSize <= 0)
        room = Vector2(0);
    // With the room set to zero above, resizing the rectangle of a plain text doesn't lay it out
    // again.
    if (!m_Layout || m_Room != room || m_FontsVersion != Fonts::Version()) {
        TextLayout::Style style { m_FontSize, m_LeastSize, m_LineHeight, m_Wrap, m_Marks };
        m_Layout = std::make_shared<TextLayout>(m_Text, style, room);
        m_Room = room;
        m_FontsVersion = Fonts::Version();
    }
    return *m_Layout;
}

float Text::Measure(int axis, float width) const
{
    constexpr float Endless = 1e6f;
    if (axis == 0)
        return LaidOut(m_Layout ? m_Room : Vector2(Endless)).NaturalWidth();
    return LaidOut({ width, Endless }).Size().y;
}

int Text::LineCount() const
{
    return int(LaidOut(GetRect().Size()).Lines().size());
}

int Text::LetterCount() const
{
    return LaidOut(GetRect().Size()).LetterCount();
}

Vector2 Text::TextSize() const
{
    return LaidOut(GetRect().Size()).Size();
}

float Text::LeftOf(float width) const
{
    // In bounds 200 wide, a line of 120 starts 0, 40 or 80 from the left edge. A line wider than
    // the bounds sticks out on the right, on both sides or on the left.
    Area bounds = GetRect().Bounds();
    return bounds.min.x
        + (bounds.Size().x - width)
        * (m_Align == Align::Left          ? 0
                : m_Align == Align::Middle ? 0.5f
                                           : 1);
}

int Text::LetterAt(Vector2 position) const
{
    const TextLayout& layout = LaidOut(GetRect().Size());
    float place = GetRect().ToLocal(position).x - LeftOf(layout.Size().x);
    int letter = 0;
    // Finds the gap between letters that is nearest, from 0 to the letter count: with letters 10
    // wide, 6 is past the middle of the first and gives 1. Only x is looked at, not the line.
    while (letter < layout.LetterCount() && place > (layout.PlaceOf(letter) + layout.PlaceOf(letter + 1)) / 2)
        ++letter;
    return letter;
}

// ---- Picture

void Text::DrawCaret(Painter& painter) const
{
    constexpr float Width = 0.08f, Height = 1.2f, Paleness = 0.2f; // em, and of what is marked
    const TextLayout& layout = LaidOut(GetRect().Size());
    float left = LeftOf(layout.Size().x), middle = GetRect().Bounds().Middle().y, em = layout.FontSize();
    // A mark replaces the caret. A negative start, or one equal to the caret, means that nothing
    // is marked.
    bool isMark = m_MarkedFrom >= 0 && m_MarkedFrom != m_Caret;
    // The caret ends where its letter begins. At 20 units an em it is 1.6 wide and 24 high.
    float from = left + (isMark ? layout.PlaceOf(m_MarkedFrom) : layout.PlaceOf(m_Caret) - Width * em);
    float to = isMark ? left + layout.PlaceOf(m_Caret) : from + Width * em;
    painter.Box({ { from, middle - Height / 2 * em }, { to, middle + Height / 2 * em } },
        isMark ? m_Colour.WithAlpha(Paleness) : m_Colour);
}

void Text::Draw(Painter& painter)
{
    constexpr float BaselineBelowMiddle = 0.36f; // em
    Area bounds = GetRect().Bounds();
    const TextLayout& layout = LaidOut(bounds.Size());
    Colour colour = m_Colour * m_Tint;
    // An outline lifts light letters off their ground. Letters that were darkened need none.
    auto light = [](const Colour& c) { return 0.3f * c.r + 0.59f * c.g + 0.11f * c.b; };
    // The outline appears as the letters get lighter than it: a difference in lightness of 0.25
    // gives none, 0.3 half and 0.35 all of it.
    float lifts = Math::Clamp01((light(colour) - light(m_OutlineColour) - 0.25f) * 10);
    // Taking on the opacity of the text lets the outline fade along with it.
    Colour outline = m_OutlineColour.WithAlpha(m_OutlineColour.a * m_Colour.a * lifts) * m_Tint;

    float height = layout.Size().y;
    float top = m_AlignDown == AlignDown::Top ? bounds.max.y
        : m_AlignDown == AlignDown::Bottom    ? bounds.min.y + height
                                              : bounds.Middle().y + height / 2;
    auto drawAll = [&](bool outlines) {
        // y runs upwards here: it starts in the middle of the first line and goes down by one
        // pitch a line.
        float middle = top - layout.Pitch() / 2;
        for (const auto& line : layout.Lines()) {
            float left = LeftOf(line.width);
            for (const auto& glyph : line.glyphs) {
                // Hidden letters keep their place in the layout, so nothing moves while a text
                // appears letter by letter. A negative count shows all.
                if (m_VisibleLetters >= 0 && glyph.letter >= m_VisibleLetters)
                    continue;
                Vector2 pen = Vector2(left, middle) + glyph.place;
                // A negative face stands for an inline icon, with its number in the id. It gets no
                // outline and keeps its own colours, taking only the tint and the opacity of the
                // text.
                if (glyph.face < 0) {
                    float size = TextLayout::IconSize * glyph.size;
                    if (auto sprite = outlines ? nullptr : Sprite::Inline(int(glyph.id)))
                        painter.Picture(*sprite, { pen - Vector2(0, size / 2), pen + Vector2(size, size / 2) },
                            m_Tint.WithAlpha(colour.a));
                    continue;
                }
                // Goes by the size of the whole text, not of this glyph, so letters of different
                // sizes share a baseline. At 20 it is 7.2 below the middle.
                pen.y -= BaselineBelowMiddle * layout.FontSize();
                if (outlines)
                    painter.Glyph(glyph.face, glyph.id, glyph.size, pen, outline, m_Outline, m_Drop);
                else
                    painter.Glyph(glyph.face, glyph.id, glyph.size, pen,
                        glyph.colour ? glyph.colour->WithAlpha(glyph.colour->a * m_Colour.a) * m_Tint : colour);
            }
            middle -= layout.Pitch();
        }
    };
    // Drawn first, so that the letters lie over the mark.
    if (m_Caret >= 0)
        DrawCaret(painter);
    // All outlines come before all letters, or the outline of one letter would cover its
    // neighbour.
    if ((m_Outline > 0 || m_Drop > 0) && outline.a > 0)
        drawAll(true);
    drawAll(false);
}
