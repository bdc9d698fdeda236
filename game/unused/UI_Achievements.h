#pragma once
#include "game/progression/UI_AchievementsNew.h"

// An earlier form of the achievements screen, with a fourth tab for the season's, of which there are none. It turns the
// pages of the screen in use, which it shares its object with.
class UI_Achievements : public Component {
public:
    void Initialise(int whichTab);
    void OnClickTab(int index); // 0 the day's, 1 those of all time, 2 quests, 3 the season's
    void SetQuestSubTab(int whichTab) { m_QuestSubTab = whichTab; }
    void OnClickQuestTabs(); // shows the list that was set

private:
    Fields Bound() override { return { ACTION(OnClickTab), ACTION(SetQuestSubTab), ACTION(OnClickQuestTabs) }; }

    UI_AchievementsNew& Shown() const { return *Object().Get<UI_AchievementsNew>(); }

    int m_QuestSubTab = 0;
};
