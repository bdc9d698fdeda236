#pragma once
#include "game/core/Singleton.h"
#include "game/ui/PanelEnum.h"
#include <map>

// Opens the screens behind the HUD's menu buttons. A second press while one is open opens no second copy.
//
// A screen is set up by the operation that it lists with ACTION: Initialise or Init.
class UI_Transition_Interface : public Singleton<UI_Transition_Interface> {
public:
    void LoadSettings() { LoadMenu(PanelEnum::UI_Settings); }
    void LoadMail() { LoadMenu(PanelEnum::UI_Mail); }
    void LoadInventory();
    void LoadPlayerStats() { LoadMenu(PanelEnum::UI_PlayerStats); }
    void LoadCalendarRewards();
    void LoadAchievement() { LoadMenu(PanelEnum::UI_AchievementsNew); }

    // The help pages of a tab. None while there are none.
    Ref<SceneObject> LoadTutorial(PanelEnum which) { return OpenOnce(which); }

private:
    Fields Bound() override;
    bool LoadMenu(PanelEnum which); // false when it is open already, or not built yet
    Ref<SceneObject> OpenOnce(PanelEnum which);

    std::map<PanelEnum, Ref<SceneObject>> m_Open;
};
