/*
 * Counts the score up from zero on the result panel and leads on to the leaderboard or to another
 * try.
 */
#include "game/event/UIEventResult.h"
#include "engine/motion/Tween.h"
#include "game/event/EventManager.h"
#include "game/online/OrlundSDKManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UIEventResult);

void UIEventResult::SetScore(int score)
{
    Tween::Value(0, float(score), 0.8f, To<&UIEventResult::Count>(this));
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIUnlockFeedbackComplete);
}

void UIEventResult::Count(float score)
{
    // The tween passes fractions, and rounding makes whole points of them: 41.6 shows as 42.
    myLbl_Score->SetText(int(std::lround(score)));
}

void UIEventResult::OnClickLeaderBoard()
{
    OrlundSDKManager::ShowLeaderboard();
}

void UIEventResult::OnClickRetry()
{
    // The close goes to the shared panel manager, so it has to come before the start pop-up opens.
    UI_Panel::Instance()->OnCloseBtnClicked();
    EventManager::Instance()->ShowStartPopUp();
}

// However it was closed: the event may have ended meanwhile.
void UIEventResult::OnDestroy()
{
    EventManager::Tell(&EventManager::UpdateBanner);
}
