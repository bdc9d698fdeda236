#pragma once
#include "game/core/Singleton.h"

// Opens the screens behind the HUD's menu buttons. A second press while one is open opens no second copy.
class UI_Transition_Interface : public Singleton<UI_Transition_Interface> {
public:
    void LoadSettings();
    void LoadInventory();
    void LoadMail();
    void LoadPlayerStats(); // without a sound
    void LoadCalendarRewards();
    // By the number of an AchievementTabEnum. A screen that is open already changes to that tab.
    void LoadAchievement(int whichTab) { LoadAchievementWithSubTab(whichTab, -1); }
    void LoadAchievementWithSubTab(int whichTab, int subTab);

private:
    Fields Bound() override;
    template <class Screen> void LoadMenu();
};
