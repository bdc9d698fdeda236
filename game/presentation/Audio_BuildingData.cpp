/*
 * Binds the building's three sources, which a template may leave out, and its twelve clip lists,
 * and hands the sources with short names to the base, which switches them with the player's
 * setting.
 */
#include "game/presentation/Audio_BuildingData.h"

COMPONENT(Audio_BuildingData);

Fields Audio_BuildingData::Bound()
{
    return { OPTIONAL(m_CalmToAlert_AudioSource), OPTIONAL(m_CalmAlert_AudioSource), OPTIONAL(m_AllVO_AudioSource),
        FIELD(CalmIdle), FIELD(CalmVO), FIELD(CalmToAlert), FIELD(CalmToAlertVO), FIELD(AlertIdle), FIELD(AlertToCalm),
        FIELD(AlertToCalmVO), FIELD(Destruction), FIELD(DestructionVO), FIELD(Hit), FIELD(HitVO), FIELD(Complete) };
}

std::vector<Audio_Data::NamedSource> Audio_BuildingData::Sources() const
{
    return { { "CalmToAlert", m_CalmToAlert_AudioSource }, { "CalmAlert", m_CalmAlert_AudioSource },
        { "AllVO", m_AllVO_AudioSource } };
}
