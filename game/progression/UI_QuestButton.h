#pragma once
#include "game/ui/UI_Button.h"

// The hot button that leads to the player's next goal: a beginner's quest, later the day's tasks or the quests,
// whichever has something for him.
class UI_QuestButton : public Component {
private:
    enum class QuestButtonState { TUTORIAL, QUEST, DAILY };

    Fields Bound() override;
    void OnEnable() override;
    void OnStart() override;
    void OnClick();
    void HandleQuestUpdated();
    void HandleDialogueComplete(int dialogueType);
    void CheckQuestProgress();
    QuestButtonState EvaluateButtonState() const;
    bool HasQuestNews() const;

    Ref<UI_Button> m_Button;
    Ref<SceneObject> m_NotificationIcon;
    Ref<UI_TextmeshWithUnderlay> m_QuestStage;
    Ref<Sprite> m_DailyIcon, m_QuestIcon;
    QuestButtonState m_ButtonState = QuestButtonState::DAILY;
    bool m_NewTask = false; // of a story, which he hasn't looked at yet
};
