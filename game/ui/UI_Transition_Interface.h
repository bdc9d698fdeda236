#pragma once
#include "game/core/Singleton.h"

// Opens the screens behind the HUD's menu buttons. A second press while one is open opens no second copy.
class UI_Transition_Interface : public Singleton<UI_Transition_Interface> {
public:
    void LoadSettings();
    void LoadCalendarRewards();

    // Screens that are still to come.
    void LoadMail() { ComingSoon(); }
    void LoadInventory() { ComingSoon(); }
    void LoadAchievement() { ComingSoon(); }

private:
    Fields Bound() override;
    template <class Screen> bool LoadMenu(); // false when it is open already
    void ComingSoon();
};
