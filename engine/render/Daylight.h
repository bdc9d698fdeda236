#pragma once
#include "engine/scene/Component.h"

// The light of an hour, with its sky: data/Light/Day.data
class Daylight : public DataAsset {
public:
    Fields Bound() override;
    Daylight MixedWith(const Daylight& other, float share) const;
    bool LooksLike(const Daylight& other) const; // to the last bit

    Vector3 m_ToSun { 0, 1, 0 };
    Vector3 m_Light { 1 }, m_Shade { 0.7f }, m_Bounce { 0 }; // factors on the models' colours
    Vector3 m_Closed { 0.6f }; // factor in corners that see no sky
    Colour m_SkyUp, m_SkyLevel, m_SkyBelow, m_SkyDeep; // straight up, level, 30 and 80 degrees down
    Vector3 m_GlowTowards { 0, 0, 1 }, m_Glow { 0 }; // the brighter side of the sky
    Colour m_Shadow { 0.2f, 0.3f, 0.5f, 0.5f }; // alpha: its strength
    float m_Haze = 1; // 0: none
};

// The light of the scene. Fades from one hour into another.
class WorldLight : public Component {
public:
    static const Daylight& Now(); // that of the day where a scene has none of its own
    static const Daylight& Day();

    Fields Bound() override { return { FIELD(m_Daylight), FIELD(m_FadeSeconds), ACTION(FadeTo) }; }
    void FadeTo(std::string_view hour); // "Light/Raid"
    void CutTo(std::string_view hour); // at once
    static Ref<WorldLight> Instance() { return s_Light; }

private:
    void OnEnable() override;
    void OnAnimate() override;

    Ref<Daylight> m_Daylight;
    float m_FadeSeconds = 2;
    float m_Faded = 1;
    Daylight m_Before, m_Now;
    static inline Ref<WorldLight> s_Light;
};
