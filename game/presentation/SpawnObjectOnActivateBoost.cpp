#include "game/presentation/SpawnObjectOnActivateBoost.h"
#include "game/core/GlobalEvents/Facilities.h"
#include "game/economy/BoostController.h"

COMPONENT(SpawnObjectOnActivateBoost);

void SpawnObjectOnActivateBoost::OnAwake()
{
    ListenForLife<&SpawnObjectOnActivateBoost::HandleBoostActivated>(GlobalEvents::OnBoostActivated);
    ListenForLife<&SpawnObjectOnActivateBoost::HandleBoostEnded>(GlobalEvents::OnBoostEnded);
}

void SpawnObjectOnActivateBoost::HandleBoostActivated(BoostController& boost)
{
    if (boost.GetBoostType() == m_BoostType)
        m_InstantiatedObject = Create(m_ObjectToSpawn, &Object());
}

void SpawnObjectOnActivateBoost::HandleBoostEnded(BoostController& boost)
{
    if (boost.GetBoostType() == m_BoostType && m_DestroyOnEnd && m_InstantiatedObject)
        m_InstantiatedObject->Destroy();
}
