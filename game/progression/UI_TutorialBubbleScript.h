#pragma once
#include "engine/scene/Component.h"
#include "game/ui/UI_TextmeshWithUnderlay.h"

// Zim's speech bubble in the first quest: it counts the taps that wake him.
class UI_TutorialBubbleScript : public Component {
private:
    Fields Bound() override { return { FIELD(m_TextAction), FIELD(m_TextProgression), FIELD(m_ProgressionTotal) }; }
    void OnEnable() override;
    void OnStart() override;
    void HandleTap(const std::string& achievementName, int progress);
    void ShowProgress();

    Ref<UI_TextmeshWithUnderlay> m_TextAction, m_TextProgression;
    int m_ProgressionNumber = 0, m_ProgressionTotal = 20;
};
