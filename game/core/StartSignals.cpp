#include "game/core/StartSignals.h"
#include "game/core/GlobalEvents.h"

COMPONENT(StartSignals);

Fields StartSignals::Bound()
{
    return { FIELD(m_Buildings), FIELD(m_Troops), FIELD(m_Calendars), FIELD(m_Achievements), FIELD(m_Island) };
}

void StartSignals::OnEnable()
{
    if (m_Island)
        Listen<&StartSignals::PlayerLoaded>(GlobalEvents::OnPlayerDataLoaded);
}

void StartSignals::OnStart()
{
    if (m_Buildings)
        GlobalEvents::SendBuildingUnlockedDataLoaded();
    if (m_Troops)
        GlobalEvents::SendTroopUnlockedDataLoaded();
    if (m_Calendars)
        GlobalEvents::SendCalendarDataLoaded();
    if (m_Achievements)
        GlobalEvents::SendAchievementsDataLoaded();
}

void StartSignals::PlayerLoaded()
{
    CallLater<&StartSignals::IslandBuilt>(0);
}

void StartSignals::IslandBuilt()
{
    GlobalEvents::SendLoadSceneDataCompleteEvent();
}
