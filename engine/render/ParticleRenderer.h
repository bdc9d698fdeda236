#pragma once
#include "engine/motion/ParticleSystem.h"
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"

// Draws the particles of its object's ParticleSystem in the world: as pieces of a model, or as soft spots without one.
class ParticleRenderer : public Drawable {
public:
    Fields Bound() override { return { OPTIONAL(m_Model), FIELD(m_ShowsTop), FIELD(m_Adds), FIELD(m_Hardness) }; }
    void Draw(DrawList& list) override;

private:
    Quaternion TurnOf(const Particle& particle, const Quaternion& facing) const;

    Ref<Model> m_Model;
    bool m_ShowsTop = false; // to the viewer, and sways: what is written on it can be read
    bool m_Adds = false; // spots of light instead of smoke
    float m_Hardness = 0; // of a spot's edge, up to 1
};
