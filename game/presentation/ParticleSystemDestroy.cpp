#include "game/presentation/ParticleSystemDestroy.h"

COMPONENT(ParticleSystemDestroy);

void ParticleSystemDestroy::OnStart()
{
    if (!m_ParticleSystem)
        m_ParticleSystem = Object().Get<ParticleSystem>();
}

void ParticleSystemDestroy::OnUpdate()
{
    m_DestroyDelay -= Time::Delta();
    if (m_DestroyDelay <= 0 && m_ParticleSystem && !m_ParticleSystem->IsAlive())
        Object().Destroy();
}
