#pragma once
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"

// Short streaks of light that come and go on a calm sea, level from wherever one looks.
class SeaGlints : public Drawable {
public:
    Fields Bound() override { return { FIELD(m_Glint), FIELD(m_Count), FIELD(m_Reach), FIELD(m_Seconds) }; }
    void Draw(DrawList& list) override;

private:
    Ref<Model> m_Glint; // one unit wide
    int m_Count = 1200;
    float m_Reach = 150; // from its object
    float m_Seconds = 4; // that one comes and goes in
};
