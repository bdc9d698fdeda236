#pragma once
#include "engine/assets/Assets.h"

// How each group of sources is heard: data/Sounds/Mixes/*.data. What it does not name is at 1.
class AudioMix : public DataAsset {
public:
    struct Level {
        std::string m_Group;
        float m_Volume = 1;
        float m_Brightness = 1; // 0: only what is low is heard

        Fields Bound();
    };

    std::vector<Level> m_Levels;

    // Leads from what is heard now to this mix, in so much real time. 0: at once.
    void FadeIn(float seconds);

    // As heard now.
    static Level Of(std::string_view group);
    static Ref<AudioMix> Target() { return s_Target; } // the last one that was asked for

private:
    Fields Bound() override;
    static Level LevelIn(const std::vector<Level>& levels, std::string_view group);

    static inline Ref<AudioMix> s_Target;
    static inline std::vector<Level> s_From;
    static inline double s_Start = 0, s_Seconds = 0; // of the fade, in real time
};
