/*
 * Turns a string with marks into glyphs placed on lines. The constructor goes through the steps in
 * order: Read resolves the marks and shapes the letters into clusters measured in em, Break packs
 * these into lines for one size and room, and Balance evens out wrapped lines. As the clusters do
 * not depend on the size, many sizes and widths can be tried without shaping again. Each Break
 * overwrites m_Lines and m_Size, so a search by trial has to end with a Break for the values it
 * chose.
 */
#include "engine/ui/TextLayout.h"
#include "engine/base/Strings.h"
#include <charconv>

namespace {

// One letter stands for a whole icon, so line breaking and the letter count treat it like any
// other.
constexpr char32_t IconLetter = 0xFFFC;

struct MarkedLetter {
    char32_t letter;
    std::optional<Colour> colour;
    float scale = 1;
    int icon = 0;
};

std::optional<Colour> NamedColour(std::string_view name)
{
    static const std::pair<std::string_view, Colour> names[] = {
        { "white", Colour() },
        { "black", { 0, 0, 0 } },
        { "red", Colour::Bytes(242, 99, 74) },
        { "green", Colour::Bytes(92, 203, 75) },
        { "blue", Colour::Bytes(59, 167, 240) },
        { "yellow", Colour::Bytes(255, 201, 60) },
        { "orange", Colour::Bytes(240, 140, 40) },
    };
    for (const auto& [known, colour] : names)
        if (known == name)
            return colour;
    // An empty result makes Marks::Read refuse the mark, which then shows as plain text.
    return Colour::Parse(name);
}

// Reads "<color=#FF0000>", "<sprite=2>" and so on. What is no mark stands as it is written.
class Marks {
public:
    // Where it returns false, it has changed neither the position nor the letters, so the caller
    // takes the '<' as a letter and goes on behind it. A closing mark with nothing open is refused
    // too.
    bool Read(std::string_view text, size_t& at, std::vector<MarkedLetter>& letters)
    {
        size_t end = text.find('>', at);
        if (end == text.npos)
            return false;
        std::string_view mark = text.substr(at + 1, end - at - 1);
        size_t equals = mark.find('=');
        std::string_view name = mark.substr(0, equals);
        std::string_view value = equals == mark.npos ? "" : mark.substr(equals + 1);
        if (value.size() > 1 && value.front() == '"')
            value = value.substr(1, value.size() - 2);
        // Reading stops at the first character that is no digit: "120%" gives 120. Without digits
        // the number stays 0, which a size refuses.
        int number = 0;
        std::from_chars(value.data(), value.data() + value.size(), number);

        if (name == "color" && NamedColour(value))
            m_Colours.push_back(*NamedColour(value));
        else if (name == "/color" && !m_Colours.empty())
            m_Colours.pop_back();
        else if (name == "size" && value.ends_with('%') && number > 0)
            m_Scales.push_back(float(number) / 100);
        else if (name == "/size" && !m_Scales.empty())
            m_Scales.pop_back();
        else if (name == "sprite" && !value.empty())
            letters.push_back(With(IconLetter, number));
        else if (name == "br")
            letters.push_back(With('\n'));
        else if (name != "b" && name != "/b" && name != "i" && name != "/i")
            return false;
        at = end + 1;
        return true;
    }
    MarkedLetter With(char32_t letter, int icon = 0) const
    {
        return { letter, m_Colours.empty() ? std::nullopt : std::optional(m_Colours.back()),
            m_Scales.empty() ? 1 : m_Scales.back(), icon };
    }

private:
    // Open marks, the innermost last; a closing mark returns to the one around it. Scales replace
    // each other and do not multiply: 50% inside 200% gives 0.5.
    std::vector<Colour> m_Colours;
    std::vector<float> m_Scales;
};

}

TextLayout::TextLayout(std::string_view text, const Style& style, Vector2 room)
    : m_Style(style)
    , m_FontSize(style.size)
{
    Read(text);
    // The widest line when only written breaks count. It has to be taken here, while m_FontSize is
    // still the full size.
    float width = 0;
    for (const Cluster& cluster : m_Clusters) {
        width = (cluster.startsLine ? 0 : width) + cluster.advance;
        m_NaturalWidth = std::max(m_NaturalWidth, width * m_FontSize);
    }
    // Words are not cut in these trials, so one that is too long makes the text shrink instead.
    if (style.least > 0 && !Break(m_FontSize, room, false)) {
        float low = std::min(style.least, style.size), high = style.size; // the largest size that fits
        // From 16 to 32 this takes six halvings. The result is the last size that fitted, or the
        // least size, which is used even where it does not fit.
        while (high - low > 0.25f) {
            float middle = (low + high) / 2;
            (Break(middle, room, false) ? low : high) = middle;
        }
        m_FontSize = low;
    }
    // No smaller size is left to try, so a word that is still too wide is cut.
    Break(m_FontSize, room, true);
    if (style.wrap && m_Lines.size() > 1)
        Balance(room);
}

// Breaks between phrases, and finds the narrowest room, where that takes no more lines: so no word is left on a line of
// its own.
void TextLayout::Balance(Vector2 room)
{
    size_t lines = m_Lines.size();
    m_KeepsPhrases = true;
    // Set for the trial first, as Break reads it; it stays only if whole phrases fit in as many
    // lines as before.
    m_KeepsPhrases = Break(m_FontSize, room, false) && m_Lines.size() == lines;
    // Six halvings narrow the width down to 1/128 of the room: 5 units of 640. If no trial fits,
    // high remains the full room, and the last Break cuts words as before.
    float low = room.x / 2, high = room.x;
    for (int step = 0; step < 6; ++step) {
        float middle = (low + high) / 2;
        bool fits = Break(m_FontSize, { middle, room.y }, false) && m_Lines.size() == lines;
        (fits ? high : low) = middle;
    }
    Break(m_FontSize, { high, room.y }, true);
}

void TextLayout::Read(std::string_view text)
{
    std::vector<MarkedLetter> marked;
    Marks marks;
    for (size_t at = 0; at < text.size();)
        if (text[at] != '<' || !m_Style.marks || !marks.Read(text, at, marked))
            marked.push_back(marks.With(NextLetter(text, at)));

    std::u32string letters;
    // Letters, marked and breaks share one index from here on.
    for (const auto& letter : marked)
        letters += letter.letter;
    m_LetterCount = int(letters.size());
    auto breaks = FindLineBreaks(letters);

    // Letters that one face writes are shaped together.
    bool startsLine = true;
    for (size_t start = 0; start < letters.size();) {
        char32_t first = letters[start];
        if (first == '\n') {
            // A break alone only sets the flag. With two in a row the second finds it still set
            // and adds a cluster without glyphs, which becomes an empty line; a single break at
            // the end of the text adds none.
            if (startsLine) // an empty line
                m_Clusters.push_back({ .startsLine = true });
            startsLine = true;
            ++start;
            continue;
        }
        const MarkedLetter& mark = marked[start];
        if (first == IconLetter) {
            Glyph icon { -1, unsigned(mark.icon), int(start), Vector2(0), mark.scale, {} };
            m_Clusters.push_back({ { icon }, IconSize * mark.scale, breaks[start], false, startsLine });
            startsLine = false;
            ++start;
            continue;
        }
        int face = Fonts::FaceFor(first);
        size_t end = start + 1;
        // A space stays in the run whichever face it would get by itself, so words of one face are
        // shaped in one go.
        while (end < letters.size() && letters[end] != '\n' && letters[end] != IconLetter
            && marked[end].colour == mark.colour && marked[end].scale == mark.scale
            && (letters[end] == ' ' || Fonts::FaceFor(letters[end]) == face))
            ++end;
        int cluster = -1;
        for (const auto& shaped : Fonts::Shape(std::u32string_view(letters).substr(start, end - start), face)) {
            size_t letter = start + size_t(shaped.letter);
            // Glyphs that report the same letter share a cluster, so no line break can part them.
            // The index counts from the run's start, and -1 makes the first glyph open a cluster.
            if (shaped.letter != std::exchange(cluster, shaped.letter)) {
                m_Clusters.push_back({ {}, 0, breaks[letter], letters[letter] == ' ', startsLine });
                startsLine = false;
            }
            Cluster& into = m_Clusters.back();
            Vector2 place = Vector2(into.advance, 0) + shaped.offset * mark.scale;
            into.glyphs.push_back({ face, shaped.id, int(letter), place, mark.scale, mark.colour });
            into.advance += shaped.advance * mark.scale;
        }
        start = end;
    }
}

// Counts the clusters that begin before the letter, so LetterCount() gives the end of the text.
// Spaces at the end are included, unlike in a line's width.
float TextLayout::PlaceOf(int letter) const
{
    float place = 0;
    for (const Cluster& cluster : m_Clusters)
        if (!cluster.glyphs.empty() && cluster.glyphs.front().letter < letter)
            place += cluster.advance;
    return place * m_FontSize;
}

bool TextLayout::Break(float size, Vector2 room, bool cutsWords)
{
    constexpr float Rounding = 0.05f;
    // A room of 320 at size 32 is 10 em, which compares directly with the clusters' advances.
    float most = (m_Style.wrap ? room.x + Rounding : 1e9f) / size; // em
    bool fits = true;
    m_Lines.clear();
    m_Size = Vector2(0);

    size_t count = m_Clusters.size();
    for (size_t start = 0; start < count;) {
        size_t end = start, lastBreak = start;
        float width = 0;
        // The first cluster is taken whatever its width, so each line moves on and the outer loop
        // ends.
        for (; end < count && (end == start || !m_Clusters[end].startsLine); ++end) {
            const Cluster& cluster = m_Clusters[end];
            // Relies on the order of LineBreak's values: the further up, the better the place to
            // break.
            if (cluster.mayBreak > (m_KeepsPhrases ? LineBreak::InPhrase : LineBreak::No) && end > start)
                lastBreak = end;
            if (width + cluster.advance > most && !cluster.isSpace && end > start) {
                // With 5 em and letters of 1 em, "one two" overflows at the w; the line goes back
                // to the break before the t and then drops the space. Without such a break the
                // word itself is too wide, and the text does not fit.
                fits &= lastBreak > start;
                if (lastBreak > start)
                    end = lastBreak;
                else if (!cutsWords)
                    continue;
                break;
            }
            width += cluster.advance;
        }
        size_t last = end; // spaces at a line's end take no room
        while (last > start && m_Clusters[last - 1].isSpace)
            --last;
        Line line;
        for (size_t i = start; i < last; ++i) {
            // A copy, because the clusters must stay in em for the next Break.
            for (Glyph glyph : m_Clusters[i].glyphs) {
                glyph.place = { line.width + glyph.place.x * size, glyph.place.y * size };
                glyph.size *= size;
                line.glyphs.push_back(glyph);
            }
            line.width += m_Clusters[i].advance * size;
        }
        m_Size.x = std::max(m_Size.x, line.width);
        m_Lines.push_back(std::move(line));
        start = end;
    }
    m_Size.y = float(m_Lines.size()) * size * m_Style.lineHeight;
    // Two lines of size 32 at 1.3 take 83.2, of which 73.6 have to fit.
    float letters = m_Size.y - size * (m_Style.lineHeight - 1); // without the air above and below
    return fits && m_Size.x <= room.x + Rounding * 2 && letters <= room.y + Rounding * 2;
}
