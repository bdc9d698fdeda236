#include "game/ui/HudSettings.h"
#if __has_include("game/core/Global_GameSettings.h")
#include "game/core/Global_GameSettings.h"
#define HAS_SETTINGS
#endif
#include "game/player/PlayerPreference.h"

bool HudSettings::IsTutorialOver()
{
    constexpr int Over = 6; // stored stage
    return PlayerPreference::GetTutorialStarted() >= Over;
}

CurrentSeason HudSettings::Season()
{
#ifdef HAS_SETTINGS
    if (Global_GameSettings::HasInstance())
        return Global_GameSettings::Instance()->m_CurrentSeason;
#endif
    return CurrentSeason::DEFAULT;
}

bool HudSettings::ConfirmingBuildingEndsEditMode()
{
#ifdef HAS_SETTINGS
    if (Global_GameSettings::HasInstance())
        return Global_GameSettings::Instance()->m_EditModeConfirmBuildingButtonExits;
#endif
    return true;
}

bool HudSettings::BackButtonEndsFollowAtOnce()
{
#ifdef HAS_SETTINGS
    if (Global_GameSettings::HasInstance())
        return Global_GameSettings::Instance()->m_CameraModeBackButtonExitsImmediatelyAlways;
#endif
    return true;
}

bool HudSettings::IsOnline()
{
    return false;
}
