#pragma once
#include "engine/audio/AudioClip.h"

// The sound device. The game sounds the same to its rules without one: AudioSource keeps the time, and goes on from
// there on the next one.
class AudioDevice {
public:
    // Once a frame: opens it, also again where the sound server was restarted or comes late, and closes it while the
    // game is left. Neither is waited for, since a server may hang.
    static void KeepOpen();
    static void SetWanted(bool wanted) { s_IsWanted = wanted; }
    static bool IsOpen();
    // All that is heard, also when its sources end meanwhile. What begins from now on is heard right after it.
    static void FadeAway();
    // In place of a device: what would be heard is fetched with Record, as fast as it can be mixed.
    static bool OpenForRecording();
    static void Close();
    static bool IsHanging(); // its server hasn't even answered Close: an ordinary exit would wait for it

    // The next `seconds` of sound: left and right in turn, 44100 pairs a second.
    static std::vector<float> Record(double seconds);
    static void WriteWave(const std::filesystem::path& file, const std::vector<float>& sound);

    // How one sound is to be heard.
    struct Hearing {
        float volume = 1, pitch = 1, brightness = 1;
        bool loop = false;
        bool positional = false;
        Vector3 position { 0 };
        float nearDistance = 5, farDistance = 60;
    };
    static void ReadAhead(AudioClip& clip); // a long one on the side, so that its first beat will be heard
    // 0 when it can't be heard yet: ask again.
    static unsigned Start(AudioClip& clip, float fromSeconds, const Hearing& hearing);
    // False: it was never started, or on a device that is gone.
    static bool Update(unsigned sound, const Hearing& hearing);
    static void Stop(unsigned sound);
    static void LetEnd(unsigned sound); // nobody follows it any more
    static void SetListener(const Matrix& place);

private:
    static AudioClip::Buffer& BufferOf(AudioClip& clip);

    static inline bool s_IsWanted = true;
};
