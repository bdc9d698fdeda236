#pragma once
#include "game/ui/AwaitedScreen.h"
#include "game/ui/UI_Button.h"

// Announces a beginner's quest, or that it is done, with what it pays.
class UI_QuestPopup : public AwaitedScreen {
public:
    void Init(int number, bool isComplete, bool paysKoins, int amount);
    void OnBackKey() override { ConfirmButtonPress(); }

private:
    Fields Bound() override;
    void OnEnable() override;
    void ConfirmButtonPress();

    Ref<UI_Button> m_CloseBtn;
    Ref<SceneObject> m_QuestComplete, m_QuestStarted; // pictures
    Ref<UI_TextmeshWithUnderlay> m_PopupTitleText, m_QuestTitleText, m_QuestDescriptionText, m_RewardText;
    Ref<Image> m_Window, m_RewardIcon;
    Ref<Sprite> m_CompleteWindow, m_KoinSprite, m_GemSprite;
    Colour m_CompleteTitleColour; // around its letters
    bool m_IsComplete = false;
};
