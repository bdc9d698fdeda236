#include "engine/render/ParticleRenderer.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"

COMPONENT(ParticleRenderer);

Quaternion ParticleRenderer::TurnOf(const Particle& particle, const Quaternion& facing) const
{
    if (m_ShowsTop) {
        constexpr float Sway = 55; // degrees, as a coin turns
        return facing * Math::AngleAxis(Sway * std::sin(particle.angle * Math::DegreesToRadians), { 0, 0, 1 });
    }
    // It tumbles about an axis of its own.
    Vector3 axis = Math::Normalize(Vector3(particle.velocity.z, 0.6f, -particle.velocity.x));
    return Math::AngleAxis(particle.angle, axis);
}

void ParticleRenderer::Draw(DrawList& list)
{
    auto system = Object().Get<ParticleSystem>();
    if (!system)
        return;
    auto camera = Camera::Main();
    const Quaternion facing = camera ? camera->Object().Rotation() * Math::Euler(-90, 0, 0) : Math::Euler(0, 0, 0);
    const Matrix place = system->m_Local ? Object().WorldMatrix() : Matrix(1);
    for (const Particle& particle : system->Particles()) {
        Vector3 position = Math::TransformPoint(place, particle.position);
        Colour colour = system->ColourOf(particle);
        float size = system->SizeOf(particle);
        if (!m_Model) {
            list.Add(DrawList::Spot { position, size, colour, m_Adds, m_Hardness });
            continue;
        }
        // A colour other than white dyes it.
        Material::Paint paint { .opacity = colour.a };
        if (colour.r + colour.g + colour.b < 2.99f)
            paint.tint = colour.WithAlpha(1);
        list.Add(*m_Model->m_Whole, Math::Place(position, TurnOf(particle, facing), Vector3(size)), paint);
    }
}
