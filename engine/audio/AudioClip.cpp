#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSamples.h"
#define STB_VORBIS_HEADER_ONLY
#include <stb/stb_vorbis.h>

DATA_ASSET(AudioLevels);

std::unique_ptr<AudioClip> AudioClip::LoadAsset(const std::string& path)
{
    auto file = Assets::FindFile(path, { ".ogg" });
    int error = 0;
    stb_vorbis* stream = file.empty() ? nullptr : stb_vorbis_open_filename(file.c_str(), &error, nullptr);
    if (!stream) {
        if (!file.empty())
            Log::Error("{} is no good sound", file.string());
        return nullptr;
    }
    auto clip = std::make_unique<AudioClip>();
    clip->m_File = file;
    clip->m_Seconds = stb_vorbis_stream_length_in_seconds(stream);
    clip->m_Channels = stb_vorbis_get_info(stream).channels;
    stb_vorbis_close(stream);

    auto slash = path.rfind('/');
    if (auto levels = Assets::Load<AudioLevels>(path.substr(0, slash + 1) + "Levels"))
        clip->m_Volume = levels->Of(std::string_view(path).substr(slash + 1));
    return clip;
}

AudioClip::~AudioClip() = default;

float AudioLevels::Of(std::string_view clip) const
{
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
    if (count > 0)
        samples.data.assign(data, data + size_t(count) * samples.channels);
    free(data);
    return samples;
}
