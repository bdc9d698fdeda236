#include "game/unused/UI_Achievements.h"

COMPONENT(UI_Achievements);

void UI_Achievements::Initialise(int whichTab)
{
    Shown().Init(AchievementTabEnum(whichTab), m_QuestSubTab);
}

void UI_Achievements::OnClickTab(int index)
{
    Shown().OnTabButtonClicked(AchievementTabEnum(index));
}

void UI_Achievements::OnClickQuestTabs()
{
    Shown().OnQuestSubTabClicked(m_QuestSubTab);
}
