#include "engine/ui/Graphic.h"
#include "engine/ui/Fades.h"

namespace {
struct Fade {
    Ref<Graphic> graphic;
    Colour from, to;
    float time, duration;
};
std::vector<Fade> s_Fades;
}

Fields Graphic::Bound()
{
    return { FIELD(m_Colour), FIELD(m_TakesPointer) };
}

void Graphic::OnAwake()
{
    GetRect();
}

Rect& Graphic::GetRect() const
{
    if (!m_Rect) {
        m_Rect = Rect::Of(Object());
        if (!m_Rect)
            m_Rect = Object().Add<Rect>();
    }
    return *m_Rect;
}

void Graphic::Changed()
{
    ++m_Version;
}

void Graphic::SetColour(const Colour& colour)
{
    if (std::exchange(m_Colour, colour) != colour)
        Changed();
}

void Graphic::SetTint(const Colour& tint)
{
    std::erase_if(s_Fades, [&](auto& fade) { return fade.graphic == this; });
    if (std::exchange(m_Tint, tint) != tint)
        Changed();
}

void Graphic::FadeTint(const Colour& tint, float seconds)
{
    Colour from = m_Tint;
    if (seconds <= 0 || from == tint)
        return SetTint(tint);
    SetTint(from); // ends a running fade
    s_Fades.push_back({ this, from, tint, 0, seconds });
}

void Fades::Update(float seconds)
{
    for (Fade& fade : s_Fades) {
        if (!fade.graphic)
            continue;
        fade.time += seconds;
        fade.graphic->m_Tint = Math::Lerp(fade.from, fade.to, fade.time / fade.duration);
        fade.graphic->Changed();
    }
    std::erase_if(s_Fades, [](auto& fade) { return !fade.graphic || fade.time >= fade.duration; });
}
