#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/Sprite.h"

// A picture, stretched to its rectangle: icons keep their shape, shapes their corners. Without a sprite it is a plain
// rectangle.
class Image : public Graphic {
public:
    enum class FillFrom { Left, Right, Bottom, Top };

    Image() { m_TakesPointer = true; }

    Ref<Sprite> GetSprite() const { return m_Sprite; }
    void SetSprite(Ref<Sprite> sprite);
    // Shown in place of its own for as long as it is set.
    void SetOverrideSprite(Ref<Sprite> sprite);
    Ref<Sprite> ShownSprite() const { return m_Override ? m_Override : m_Sprite; }

    float Fill() const { return m_Fill; }
    void SetPress(float press); // 1: a thick button's shape is pressed down

    Fields Bound() override;

private:
    void Draw(Painter& painter) override;

    Ref<Sprite> m_Sprite, m_Override;
    float m_Fill = 1, m_Press = 0;
    FillFrom m_FillFrom = FillFrom::Left;
    bool m_Waits = false; // nothing is seen until it has a sprite
    bool m_Stretch = false; // an icon fills its rectangle whatever its shape
};
