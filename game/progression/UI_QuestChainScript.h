#pragma once
#include "game/ui/UI_Button.h"

// The Inspekta's card: a stamp for each day on which a quest was collected, and a reward when it is full.
class UI_QuestChainScript : public Component {
private:
    Fields Bound() override;
    void OnEnable() override;
    void UpdateUI();
    void HandleQuestUIUpdate();
    void HandleTimerEvent();
    void CreateQuestRewardPopup();

    std::vector<Ref<SceneObject>> m_Days; // each with a Label and a Tick
    Ref<UI_Button> m_CollectButton;
    Ref<SceneObject> m_ReadyHalo; // round it
    Ref<SceneObject> m_QuestClaimed, m_QuestChainComplete; // banners: stamped today, and all done
    Ref<UI_TextmeshWithUnderlay> m_TimerText;
    Colour m_TimerColor = Colour::Bytes(200, 10, 10);
    Ref<Image> m_Inspekta;
    Ref<Sprite> m_SternInspekta, m_HappyInspekta;
};
