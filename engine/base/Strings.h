#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The pieces of a text between any of the separators; empty ones are dropped.
std::vector<std::string_view> Split(std::string_view text, std::string_view separators);
// The same with the empty ones in their places.
std::vector<std::string_view> SplitAll(std::string_view text, std::string_view separators);

// In capitals, Latin and Cyrillic letters.
std::string ToUpper(std::string_view text);

// A whole decimal number and nothing else.
std::optional<int> ToInt(std::string_view text);
