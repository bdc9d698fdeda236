#pragma once
#include "game/core/CurrentSeason.h"

// What the HUD asks of settings and of the player's progress. Managers may be missing; then the defaults hold.
class HudSettings {
public:
    static bool IsTutorialOver(); // the first steps, after which badges, dialogs and the back key come to life
    static CurrentSeason Season();
    static bool ConfirmingBuildingEndsEditMode();
    static bool BackButtonEndsFollowAtOnce();
    static bool IsOnline();
};
