#pragma once
#include <string_view>
#include <vector>

enum class LineBreak {
    No,
    InPhrase, // of Japanese, where shorter lines are worth it
    Yes
};

// Where a line may end: the answer says for each letter whether one may begin with it. Latin, Cyrillic and Korean break
// at spaces and after hyphens, Japanese between phrases and Chinese nearly everywhere, Thai between the words of a
// dictionary.
std::vector<LineBreak> FindLineBreaks(std::u32string_view text);
