/*
 * Marks for each letter of a text whether a line may begin with it, in two passes over one vector.
 * The first compares each letter with the one before it and settles spaces, hyphens, signs and
 * Eastern letters. The second hands the runs of Thai letters to libthai and adds the word breaks
 * it finds. A letter that neither pass speaks for stays No.
 */
#include "engine/ui/LineBreaks.h"
#include <string>
#include <thai/thbrk.h>
#include <thai/thwbrk.h>

namespace {

constexpr std::u32string_view NeverFirst = U"、。，．・：；？！）」』】〕》〉ー々…‥％,.:;?!)]}%"
                                           U"ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";
constexpr std::u32string_view NeverLast = U"（「『【〔《〈([{";

bool IsThai(char32_t c)
{
    return c >= 0x0E00 && c < 0x0E80;
}

bool IsEastern(char32_t c) // letters that stand for themselves
{
    bool isHangul = (c >= 0x3130 && c < 0x3190) || (c >= 0xAC00 && c < 0xD7B0);
    // U+FFFC stands for an embedded object, so it is not taken for a letter.
    return c >= 0x2E80 && c < 0x30000 && !isHangul && c != 0xFFFC;
}

bool IsHiragana(char32_t c)
{
    return c >= 0x3040 && c < 0x30A0;
}

bool IsKatakana(char32_t c)
{
    return c >= 0x30A0 && c < 0x3100;
}

bool Contains(std::u32string_view letters, char32_t c)
{
    return letters.find(c) != letters.npos;
}

// Phrases end with the hiragana that follow a word, or with a sign. An "o" or "go" belongs to the word after it, but
// no "go" to one in katakana: there it ends a word like "tamago".
bool StartsPhrase(char32_t before, char32_t letter)
{
    // In 私は猫 a phrase starts at 猫, after the hiragana は, but not at は itself.
    bool isPrefix = before == U'お' || (before == U'ご' && !IsKatakana(letter));
    return Contains(U"、。，．・：；？！）」』】", before) || (IsHiragana(before) && !isPrefix && !IsHiragana(letter));
}

}

std::vector<LineBreak> FindLineBreaks(std::u32string_view text)
{
    std::vector<LineBreak> breaks(text.size());
    bool isJapanese = std::ranges::any_of(text, IsHiragana);
    // The first letter has none before it and stays No, as does each space.
    for (size_t i = 1; i < text.size(); ++i) {
        char32_t before = text[i - 1], letter = text[i];
        if (letter == ' ')
            continue;
        // The order of the cases counts: a sign that may not begin a line is held back even
        // between Eastern letters. At a hyphen, "well-known" may break before the k, but "-5" may
        // not break.
        if (before == ' ')
            breaks[i] = LineBreak::Yes;
        else if (Contains(NeverFirst, letter) || Contains(NeverLast, before))
            breaks[i] = LineBreak::No;
        else if (IsEastern(before) || IsEastern(letter))
            breaks[i] = isJapanese && !StartsPhrase(before, letter) ? LineBreak::InPhrase : LineBreak::Yes;
        else if (before == '-' && i > 1 && text[i - 2] != ' ' && !(letter >= '0' && letter <= '9'))
            breaks[i] = LineBreak::Yes;
    }
    for (size_t start = 0; start < text.size(); ++start) {
        if (!IsThai(text[start]))
            continue;
        std::wstring words;
        while (start + words.size() < text.size() && IsThai(text[start + words.size()]))
            words += wchar_t(text[start + words.size()]);
        static ThBrk* dictionary = th_brk_new(nullptr);
        std::vector<int> places(words.size());
        int count = th_brk_wc_find_breaks(dictionary, words.c_str(), places.data(), places.size());
        for (int i = 0; i < count; ++i)
            if (size_t place = size_t(places[size_t(i)]); place < words.size())
                breaks[start + place] = LineBreak::Yes;
        // The loop's own step skips one letter more, which is known not to be Thai.
        start += words.size();
    }
    return breaks;
}
