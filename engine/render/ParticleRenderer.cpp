#include "engine/render/ParticleRenderer.h"
#include "engine/render/WorldPicture.h"

COMPONENT(ParticleRenderer);

void ParticleRenderer::Draw(DrawList& list)
{
    auto system = Object().Get<ParticleSystem>();
    if (!system)
        return;
    const Matrix place = system->m_Local ? Object().WorldMatrix() : Matrix(1);
    for (const Particle& particle : system->Particles()) {
        Vector3 position = Math::TransformPoint(place, particle.position);
        Colour colour = system->ColourOf(particle);
        float size = system->SizeOf(particle);
        if (!m_Model) {
            list.Add(DrawList::Spot { position, size, colour, m_Adds, m_Hardness });
            continue;
        }
        // It tumbles about an axis of its own. A colour other than white dyes it.
        Vector3 axis = Math::Normalize(Vector3(particle.velocity.z, 0.6f, -particle.velocity.x));
        Material::Paint paint { .opacity = colour.a };
        if (colour.r + colour.g + colour.b < 2.99f)
            paint.tint = colour.WithAlpha(1);
        list.Add(*m_Model->m_Whole, Math::Place(position, Math::AngleAxis(particle.angle, axis), Vector3(size)), paint);
    }
}
