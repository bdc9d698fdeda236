#pragma once
#include <string_view>
#include <vector>

// Where a line may end: the answer says for each letter whether one may begin with it. Latin, Cyrillic and Korean break
// at spaces and after hyphens, Japanese and Chinese nearly everywhere, Thai between the words of a dictionary.
std::vector<bool> FindLineBreaks(std::u32string_view text);
