#pragma once
#include <optional>
#include <string_view>
#include <vector>

// The pieces of a text between any of the separators; empty ones are dropped.
std::vector<std::string_view> Split(std::string_view text, std::string_view separators);

// A whole decimal number and nothing else.
std::optional<int> ToInt(std::string_view text);
