#pragma once
#include "game/ui/UI_TextmeshWithUnderlay.h"

// Another countdown of a raid: minutes and seconds, and a bar that sinks.
class UI_RareEventTimerScript : public Component {
public:
    void UpdateProgress(float progressRatio, float timeLeft);

private:
    Fields Bound() override { return { FIELD(m_TimerText), FIELD(m_ProgressBar) }; }
    void OnEnable() override { m_OriginalSize = m_ProgressBar->Size(); }

    Ref<UI_TextmeshWithUnderlay> m_TimerText;
    Ref<Rect> m_ProgressBar;
    Vector2 m_OriginalSize { 0 };
};
