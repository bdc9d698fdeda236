#pragma once
#include <filesystem>
#include <string_view>

// Where tools write what belongs into the game's own files: a folder where the game was started.
inline const std::filesystem::path ToolFolder = "ToolGenerated";

// Makes its folder too. False, and a line in the log, where it can't be written.
bool WriteToolFile(const std::filesystem::path& file, std::string_view content);
