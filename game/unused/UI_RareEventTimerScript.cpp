/*
 * Sinks a bar from the height it had when enabled and writes the time left beside it.
 */
#include "game/unused/UI_RareEventTimerScript.h"
#include "game/core/TimeUtility.h"

COMPONENT(UI_RareEventTimerScript);

void UI_RareEventTimerScript::UpdateProgress(float progressRatio, float timeLeft)
{
    m_ProgressBar->SetSize({ m_OriginalSize.x, m_OriginalSize.y * progressRatio });
    // Rounded up, so 0.2 seconds still show as 1.
    m_TimerText->SetText(TimeUtility::TimeToMinSecFormat(int(std::ceil(timeLeft))));
}
