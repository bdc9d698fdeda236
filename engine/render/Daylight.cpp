#include "engine/render/Daylight.h"

DATA_ASSET(Daylight);
COMPONENT(WorldLight);

Fields Daylight::Bound()
{
    return { FIELD(m_ToSun), FIELD(m_Light), FIELD(m_Shade), FIELD(m_Bounce), FIELD(m_Closed), FIELD(m_SkyUp),
        FIELD(m_SkyLevel), FIELD(m_SkyBelow), FIELD(m_SkyDeep), FIELD(m_GlowTowards), FIELD(m_Glow), FIELD(m_Shadow),
        FIELD(m_Haze) };
}

namespace {
constexpr Vector3 Daylight::* Vectors[] = { &Daylight::m_ToSun, &Daylight::m_Light, &Daylight::m_Shade,
    &Daylight::m_Bounce, &Daylight::m_Closed, &Daylight::m_GlowTowards, &Daylight::m_Glow };
constexpr Colour Daylight::* Colours[]
    = { &Daylight::m_SkyUp, &Daylight::m_SkyLevel, &Daylight::m_SkyBelow, &Daylight::m_SkyDeep, &Daylight::m_Shadow };
}

Daylight Daylight::MixedWith(const Daylight& other, float share) const
{
    Daylight mixed = *this;
    for (auto part : Vectors)
        mixed.*part = Math::Lerp(this->*part, other.*part, share);
    for (auto part : Colours)
        mixed.*part = Math::Lerp(this->*part, other.*part, share);
    mixed.m_Haze = Math::Lerp(m_Haze, other.m_Haze, share);
    return mixed;
}

bool Daylight::LooksLike(const Daylight& other) const
{
    auto isEqual = [&](auto part) { return this->*part == other.*part; };
    return std::ranges::all_of(Vectors, isEqual) && std::ranges::all_of(Colours, isEqual) && m_Haze == other.m_Haze;
}

const Daylight& WorldLight::Now()
{
    return s_Light ? s_Light->m_Now : Day();
}

const Daylight& WorldLight::Day()
{
    static const Daylight plain;
    auto day = Assets::Load<Daylight>("Light/Day");
    return day ? *day : plain;
}

void WorldLight::OnEnable()
{
    s_Light = this;
    m_Now = *m_Daylight;
}

void WorldLight::FadeTo(std::string_view hour)
{
    auto next = Assets::Load<Daylight>(hour);
    if (!next || next == m_Daylight)
        return;
    m_Before = m_Now; // perhaps half way into another hour
    m_Daylight = next;
    m_Faded = 0;
}

void WorldLight::CutTo(std::string_view hour)
{
    FadeTo(hour);
    m_Faded = 1;
    m_Now = *m_Daylight;
}

void WorldLight::OnAnimate()
{
    if (m_Faded >= 1)
        return;
    m_Faded = std::min(1.0f, m_Faded + Time::Delta() / m_FadeSeconds);
    m_Now = m_Before.MixedWith(*m_Daylight, m_Faded * m_Faded * (3 - 2 * m_Faded));
}
