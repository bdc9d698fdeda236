#include "game/world/IslandSkinManager.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Global_GameSettings.h"
#include "game/player/UserData.h"

COMPONENT(IslandSkinManager);

void IslandSkinManager::OnEnable()
{
    Singleton::OnEnable();
    Listen<&IslandSkinManager::HandlePlayerDataLoaded>(GlobalEvents::OnPlayerDataLoaded);
}

void IslandSkinManager::HandlePlayerDataLoaded(UserData& userData)
{
    int selected = userData.m_SelectedIslandSkin;
    const auto& unlocks = userData.m_IslandSkinUnlocks;
    if (selected >= 0 && size_t(selected) < unlocks.size() && unlocks[size_t(selected)] != 0)
        m_CurrentSkin = IslandSkinEnum(selected);
    else if (Global_GameSettings::HasInstance()
        && Global_GameSettings::Instance()->m_CurrentSeason == CurrentSeason::CHRISTMAS)
        m_CurrentSkin = IslandSkinEnum::WINTER;
    else
        m_CurrentSkin = IslandSkinEnum::BASIC;
    GlobalEvents::SendIslandSkinSet();
}
