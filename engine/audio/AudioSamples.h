#pragma once
#include <filesystem>
#include <vector>

// A sound as plain numbers.
struct AudioSamples {
    std::vector<short> data; // channels in turn
    int channels = 1, rate = 44100;

    static AudioSamples Read(const std::filesystem::path& file); // empty when it can't be read
};
