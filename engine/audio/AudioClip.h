#pragma once
#include "engine/assets/Assets.h"

// A sound: an .ogg file. Its length is known without a sound device; its samples are read when it is first heard.
class AudioClip : public Asset {
public:
    static std::unique_ptr<AudioClip> LoadAsset(const std::string& path);
    AudioClip();
    ~AudioClip() override;

    float Seconds() const { return m_Seconds; }
    float Volume() const { return m_Volume; } // its own, from the AudioLevels of its folder

private:
    friend class AudioDevice;
    struct Buffer;

    bool Measure(); // false: it is no sound

    std::filesystem::path m_File;
    float m_Seconds = 0, m_Volume = 1;
    std::unique_ptr<Buffer> m_Buffer; // of the sound device
};

// How loud the clips of a folder are: its file Levels.data.
class AudioLevels : public DataAsset {
public:
    struct Level {
        std::vector<std::string> m_Clips; // words; the first level with one that is in a clip's name holds
        float m_Volume = 1;

        Fields Bound() { return { FIELD(m_Clips), FIELD(m_Volume) }; }
    };

    float Of(std::string_view clip) const; // 1 for clips without a level

private:
    Fields Bound() override { return { FIELD(m_Levels) }; }
    std::vector<Level> m_Levels;
};
