#include "engine/motion/ParticleSystem.h"

COMPONENT(ParticleSystem);

namespace {

float Between(const Vector2& range)
{
    return range.x == range.y ? range.x : Random::Range(range.x, range.y);
}

Vector3 RandomDirection()
{
    float height = Random::Range(-1.0f, 1.0f), angle = Random::Range(0.0f, 2 * Math::Pi);
    float side = std::sqrt(1 - height * height);
    return { side * std::cos(angle), height, side * std::sin(angle) };
}

}

Fields ParticleBurst::Bound()
{
    return { FIELD(m_Time), FIELD(m_Count) };
}

Fields ParticleSystem::Bound()
{
    return { FIELD(m_PlayOnAwake), FIELD(m_Seconds), FIELD(m_Loop), FIELD(m_Rate), FIELD(m_Bursts),
        FIELD(m_MostParticles), FIELD(m_Shape), FIELD(m_ShapeSize), FIELD(m_Angle), FIELD(m_Life), FIELD(m_Speed),
        FIELD(m_Size), FIELD(m_Turn), FIELD(m_Spin), FIELD(m_Push), FIELD(m_Gravity), FIELD(m_Drag), FIELD(m_Colours),
        FIELD(m_ColourOverLife), FIELD(m_SizeOverLife), FIELD(m_Local) };
}

void ParticleSystem::OnAwake()
{
    if (m_PlayOnAwake)
        Play();
}

void ParticleSystem::Play()
{
    m_Emitting = true;
    m_Time = m_Owed = 0;
    m_NextBurst = 0;
}

void ParticleSystem::Delay(const SceneObject& effect, float seconds)
{
    for (auto& system : effect.GetAllInChildren<ParticleSystem>())
        system->m_Time = -seconds;
}

void ParticleSystem::Stop()
{
    m_Emitting = false;
}

void ParticleSystem::Clear()
{
    m_Particles.clear();
}

bool ParticleSystem::IsAlive() const
{
    return m_Emitting || !m_Particles.empty();
}

void ParticleSystem::OnAnimate()
{
    float step = Time::Delta();
    float kept = std::pow(1 - Math::Clamp01(m_Drag), step);
    for (Particle& particle : m_Particles) {
        particle.age += step;
        particle.velocity.y -= m_Gravity * step;
        particle.velocity *= kept;
        particle.position += particle.velocity * step;
        particle.angle += particle.spin * step;
    }
    std::erase_if(m_Particles, [](const Particle& particle) { return particle.age >= particle.life; });

    // Each round of a loop has its bursts.
    while (m_Emitting) {
        float to = std::min(m_Time + step, m_Seconds);
        m_Owed += m_Rate * (std::max(to, 0.0f) - std::max(m_Time, 0.0f));
        step -= to - m_Time;
        m_Time = to;
        while (m_NextBurst < m_Bursts.size() && std::min(m_Bursts[m_NextBurst].m_Time, m_Seconds) <= m_Time)
            Emit(m_Bursts[m_NextBurst++].m_Count);
        if (m_Time < m_Seconds)
            break;
        m_Emitting = m_Loop && m_Seconds > 0;
        m_Time = 0;
        m_NextBurst = 0;
    }
    int count = int(m_Owed);
    m_Owed -= float(count);
    Emit(count);
}

void ParticleSystem::Emit(int count)
{
    const Matrix place = m_Local ? Matrix(1) : Object().WorldMatrix();
    const float scale = m_Local ? 1 : Object().Scale().x;
    count = std::min(count, m_MostParticles - int(m_Particles.size()));
    for (int i = 0; i < count; ++i) {
        Vector3 from { 0 }, direction = RandomDirection();
        switch (m_Shape) {
        case Shape::Point:
            break;
        case Shape::Sphere:
            from = direction * m_ShapeSize.x;
            break;
        case Shape::HalfSphere:
            direction.y = std::abs(direction.y);
            from = direction * m_ShapeSize.x;
            break;
        case Shape::Ring: {
            float angle = Random::Range(0.0f, 2 * Math::Pi);
            direction = { std::cos(angle), 0, std::sin(angle) };
            from = direction * m_ShapeSize.x;
            break;
        }
        case Shape::Cone: {
            float angle = Random::Range(0.0f, 2 * Math::Pi), out = std::sqrt(Random::Value());
            float tilt = out * m_Angle * Math::DegreesToRadians;
            Vector3 side { std::cos(angle), 0, std::sin(angle) };
            from = side * out * m_ShapeSize.x;
            direction = side * std::sin(tilt) + Vector3(0, std::cos(tilt), 0);
            break;
        }
        case Shape::Box:
            from = { Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f) };
            from *= m_ShapeSize;
            direction = { 0, 1, 0 };
            break;
        }
        Particle particle;
        particle.position = Math::TransformPoint(place, from);
        Vector3 way = m_Local ? direction : Object().Rotation() * direction;
        particle.velocity = (way * Between(m_Speed) + m_Push) * scale;
        particle.life = std::max(Between(m_Life), 0.001f);
        particle.size = Between(m_Size) * scale;
        particle.angle = Between(m_Turn);
        particle.spin = Between(m_Spin);
        if (!m_Colours.empty())
            particle.colour = m_Colours[Random::Range(0, int(m_Colours.size()))];
        m_Particles.push_back(particle);
    }
}

float ParticleSystem::SizeOf(const Particle& particle) const
{
    return m_SizeOverLife.m_Points.empty() ? particle.size
                                           : particle.size * m_SizeOverLife.Evaluate(particle.age / particle.life);
}

Colour ParticleSystem::ColourOf(const Particle& particle) const
{
    if (m_ColourOverLife.empty())
        return particle.colour;
    float at = particle.age / particle.life * float(m_ColourOverLife.size() - 1);
    size_t before = std::min(size_t(at), m_ColourOverLife.size() - 1);
    size_t after = std::min(before + 1, m_ColourOverLife.size() - 1);
    return particle.colour * Math::Lerp(m_ColourOverLife[before], m_ColourOverLife[after], at - float(before));
}
