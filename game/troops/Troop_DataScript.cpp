#include "game/troops/Troop_DataScript.h"
#include "game/core/GlobalEvents/Troops.h"
#include "game/economy/SpeechBubbleManager.h"
#include "game/troops/TroopDataManager.h"

COMPONENT(Troop_DataScript);

void Troop_DataScript::OnAwake()
{
    if (m_SpecialEventTroop)
        return;
    TroopDataManager::Tell(&TroopDataManager::AddTroopDataScript, this);
    SpeechBubbleManager::Tell(&SpeechBubbleManager::AddTroop, this);
    GlobalEvents::SendTroopDataEvent();
}

void Troop_DataScript::OnDestroy()
{
    if (m_SpecialEventTroop)
        return;
    TroopDataManager::Tell(&TroopDataManager::RemoveTroopDataScript, this);
    SpeechBubbleManager::Tell(&SpeechBubbleManager::RemoveTroop, this);
    GlobalEvents::SendTroopDataEvent();
}

Fields Troop_DataScript::Bound()
{
    return { FIELD(m_IsMixedUnit), FIELD(m_IsGroundUnit), FIELD(m_Speed), FIELD(m_IsPlane), FIELD(m_PatrolMainIsland),
        FIELD(m_SpeechBubbleOffset), FIELD(m_CanSupersize), FIELD(m_MaxSupersize), FIELD(m_FollowZoomValue),
        FIELD(m_SpecialEventTroop), FIELD(m_LandingHeight), FIELD(m_LandingDuration), FIELD(m_LiftOffHeight),
        FIELD(m_LiftOffDuration), FIELD(m_GroundSpeed), FIELD(m_AirSpeed), FIELD(m_TakeoffDelay) };
}
