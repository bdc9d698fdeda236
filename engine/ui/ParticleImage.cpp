/*
 * Adds a picture for each particle of the system to the widget's drawing, and reports a change at
 * every OnAnimate while there are particles.
 */
#include "engine/ui/ParticleImage.h"
#include "engine/ui/Painter.h"

COMPONENT(ParticleImage);

Fields ParticleImage::Bound()
{
    return Graphic::Bound() + Fields { FIELD(m_Sprite) };
}

void ParticleImage::OnAnimate()
{
    if (!m_System)
        m_System = Object().Get<ParticleSystem>();
    bool flies = m_System && !m_System->Particles().empty();
    // Reports once more after the last particle has gone, or its picture would stay.
    if (flies || m_WasFlying)
        Changed();
    m_WasFlying = flies;
}

void ParticleImage::Draw(Painter& painter)
{
    if (!m_System)
        return;
    for (const Particle& particle : m_System->Particles()) {
        float size = m_System->SizeOf(particle) / 2;
        Vector2 half { size * std::abs(std::cos(particle.angle * Math::DegreesToRadians)), size };
        Vector2 middle(particle.position);
        painter.Flying(*m_Sprite, { middle - half, middle + half }, m_System->ColourOf(particle) * m_Colour * m_Tint);
    }
}
