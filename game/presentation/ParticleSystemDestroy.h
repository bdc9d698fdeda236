#pragma once
#include "engine/motion/ParticleSystem.h"

// Lets an effect go once its last particle is gone.
class ParticleSystemDestroy : public Component {
public:
    Fields Bound() override { return { OPTIONAL(m_ParticleSystem), FIELD(m_DestroyDelay) }; }

    Ref<ParticleSystem> m_ParticleSystem; // its object's own, where none is given
    float m_DestroyDelay = 0.5f;

private:
    void OnStart() override;
    void OnUpdate() override;
};
