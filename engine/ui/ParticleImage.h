#pragma once
#include "engine/motion/ParticleSystem.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Sprite.h"

// Draws the particles of its object's ParticleSystem among the widgets, each as a picture that flips as it turns. The
// system has to be local; its lengths are canvas units.
class ParticleImage : public Graphic {
public:
    Fields Bound() override;
    void SetSprite(Ref<Sprite> sprite) { m_Sprite = sprite; }

private:
    void Draw(Painter& painter) override;
    void OnAnimate() override;

    Ref<Sprite> m_Sprite;
    Ref<ParticleSystem> m_System;
    bool m_WasFlying = false;
};
