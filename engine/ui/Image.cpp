#include "engine/ui/Image.h"
#include "engine/ui/Painter.h"

COMPONENT(Image);

Fields Image::Bound()
{
    return Graphic::Bound()
        + Fields { OPTIONAL(m_Sprite), FIELD(m_Fill), FIELD(m_FillFrom), FIELD(m_Press), FIELD(m_Waits),
              FIELD(m_Stretch) };
}

void Image::SetSprite(Ref<Sprite> sprite)
{
    if (std::exchange(m_Sprite, sprite) != sprite)
        Changed();
}

void Image::SetOverrideSprite(Ref<Sprite> sprite)
{
    if (std::exchange(m_Override, sprite) != sprite)
        Changed();
}

void Image::SetPress(float press)
{
    if (std::exchange(m_Press, press) != press)
        Changed();
}

void Image::Draw(Painter& painter)
{
    if (GetRect().Width() < 1 || GetRect().Height() < 1)
        return; // an empty bar has no edges either
    auto sprite = ShownSprite();
    if (!sprite && m_Waits)
        return;
    if (sprite && !sprite->IsReady())
        return Changed(); // tried again in the next frame
    Area area = GetRect().Bounds();
    if (m_Fill < 1) {
        Area filled = area;
        Vector2 left = area.Size() * (1 - Math::Clamp01(m_Fill));
        if (m_FillFrom == FillFrom::Left)
            filled.max.x -= left.x;
        else if (m_FillFrom == FillFrom::Right)
            filled.min.x += left.x;
        else if (m_FillFrom == FillFrom::Bottom)
            filled.max.y -= left.y;
        else
            filled.min.y += left.y;
        painter.CutTo(filled);
    }
    Colour colour = m_Colour * m_Tint;
    if (!sprite)
        return painter.Box(area, colour);
    if (!m_Stretch && !sprite->GetShape() && sprite->Width() > 0 && sprite->Height() > 0) {
        Vector2 ratio = area.Size() / sprite->Size(), half = sprite->Size() * std::min(ratio.x, ratio.y) * 0.5f;
        area = { area.Middle() - half, area.Middle() + half };
    }
    painter.Picture(*sprite, area, colour, m_Press);
}
