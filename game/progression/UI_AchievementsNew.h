#pragma once
#include "game/ui/UI_Button.h"

class RowList;

enum class AchievementTabEnum { NONE = -1, DAILY, ALL_TIME, QUEST };

// What the player has reached and what comes next: the day's tasks, the achievements of all time, and the quests.
class UI_AchievementsNew : public Component {
public:
    void Init(AchievementTabEnum tab, int subtab); // 0 the quests, 1 the stories; -1 whichever comes first
    void OnTabButtonClicked(AchievementTabEnum tab);
    void OnQuestSubTabClicked(int subtab);

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnDisable() override;
    void IntroduceInspekta(); // once
    void ShowBadges();
    void ListAllTime();
    void RefreshQuestTab();
    void FillRow(SceneObject& row, int index);
    void ShowList(const Ref<RowList>& list);
    void MakeRoom();
    void HandleNewDay();
    void HandleTimerEvent();

    std::vector<Ref<UI_Button>> m_Tabs; // in the order of AchievementTabEnum
    std::vector<Ref<SceneObject>> m_Notifications; // the tabs' badges
    std::vector<Ref<UI_Button>> m_SubTabs; // quests, stories
    Ref<UI_TextmeshWithUnderlay> m_DailyAchievementsTimerText;
    Ref<RowList> m_List, m_QuestList;
    Ref<SceneObject> m_QuestContent;
    Ref<Text> m_EmptyQuests; // says what to do for a story
    Ref<SceneObject> m_Company; // figures at the foot
    Colour m_SelectedTabColor, m_TabColor, m_TimerColor = Colour::Bytes(200, 10, 10);

    AchievementTabEnum m_LastTabSelected = AchievementTabEnum::NONE;
    int m_LastSubTab = -1;
    std::vector<std::string> m_Entries; // ids, in the order in which they are listed
};
