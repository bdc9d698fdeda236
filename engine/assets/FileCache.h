#pragma once
#include "engine/assets/Value.h"

// Parsed .scene and .data files, read once. Null where there is no such file.
class FileCache {
public:
    static const ParsedFile* Scene(const std::string& path);
    static const ParsedFile* Data(const std::string& path);
};
