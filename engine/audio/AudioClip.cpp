/*
 * Loads sounds in two separate ways. LoadAsset makes a light AudioClip: Measure works out its
 * length without decoding, and the AudioLevels beside it give its volume. AudioSamples::Read
 * decodes a whole file into memory.
 */
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSamples.h"
#include <cstring>
#include <fstream>
#define STB_VORBIS_HEADER_ONLY
#include <stb/stb_vorbis.h>

DATA_ASSET(AudioLevels);

// Reads only the ends of the file: many clips are loaded that are never heard.
bool AudioClip::Measure()
{
    // The first page holds the head of the sound, each page's own head the number of samples up to its end.
    constexpr size_t HeadSize = 44, TailSize = 65307; // no page is longer
    std::ifstream in(m_File, std::ios::binary);
    std::string head(HeadSize, 0);
    in.read(head.data(), HeadSize);
    if (!in || !head.starts_with("OggS") || head.compare(29, 6, "vorbis") != 0)
        return false;
    auto size = std::filesystem::file_size(m_File);
    // A file shorter than the tail is read whole.
    std::string tail(std::min<size_t>(size, TailSize), 0);
    in.seekg(-std::streamoff(tail.size()), std::ios::end);
    in.read(tail.data(), std::streamsize(tail.size()));

    uint32_t rate = 0;
    int64_t samples = 0;
    std::memcpy(&rate, &head[40], sizeof rate);
    size_t page = tail.rfind("OggS");
    // The sample count takes 8 bytes from offset 6 of the page, so 14 must be there.
    if (page == tail.npos || page + 14 > tail.size() || rate == 0)
        return false;
    std::memcpy(&samples, &tail[page + 6], sizeof samples);
    // 88200 samples at a rate of 44100 make 2 seconds.
    m_Seconds = float(double(samples) / rate);
    return samples > 0;
}

std::unique_ptr<AudioClip> AudioClip::LoadAsset(const std::string& path)
{
    auto clip = std::make_unique<AudioClip>();
    clip->m_File = Assets::FindFile(path, { ".ogg" });
    if (clip->m_File.empty())
        return nullptr;
    if (!clip->Measure()) {
        Log::Error("{} is no good sound", clip->m_File.string());
        return nullptr;
    }
    // "UI/Click" looks for "UI/Levels" and asks it about "Click". Without a slash, npos + 1 wraps
    // to 0, which gives "Levels" and the whole name.
    auto slash = path.rfind('/');
    if (auto levels = Assets::Load<AudioLevels>(path.substr(0, slash + 1) + "Levels"))
        clip->m_Volume = levels->Of(std::string_view(path).substr(slash + 1));
    return clip;
}

float AudioLevels::Of(std::string_view clip) const
{
    // The first level with a word found anywhere in the name wins, so their order matters.
    for (const Level& level : m_Levels)
        for (const std::string& word : level.m_Clips)
            if (clip.find(word) != clip.npos)
                return level.m_Volume;
    return 1;
}

AudioSamples AudioSamples::Read(const std::filesystem::path& file)
{
    AudioSamples samples;
    short* data = nullptr;
    int count = stb_vorbis_decode_filename(file.c_str(), &samples.channels, &samples.rate, &data);
    // count is per channel: 1000 in stereo are 2000 shorts. On failure it is not positive and the
    // samples stay empty.
    if (count > 0)
        samples.data.assign(data, data + size_t(count) * samples.channels);
    free(data);
    return samples;
}
