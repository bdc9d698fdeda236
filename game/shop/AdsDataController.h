#pragma once
#include "game/ui/UI_Button.h"

class BoostDataContainer;

// The button beside the boosts: an advert ends the rest of all of them, and then the button rests. It is shown once
// there is a boost.
class AdsDataController : public Component {
private:
    Fields Bound() override;
    void OnEnable() override;
    void OnUpdate() override;

    int SecondsLeft() const; // of its rest
    bool IsAnyBoostResting() const; // else there is nothing to reset
    void ShowAdPopupPrompt();
    void ShowAd();
    void HandleAdsWatched(int adType);
    Routine Celebrate();

    Ref<UI_Button> m_ActivateButton;
    Ref<SceneObject> m_AdvertIcon, m_TimeBacking;
    Ref<Text> m_CooldownTimeLeftText;
    std::vector<Ref<BoostDataContainer>> m_BoostContainers;
    int m_CooldownInSeconds = 900;

    bool m_WatchAds = false; // asked for and not yet granted
    std::pair<int, bool> m_Shown { -1, false }; // the seconds left, and whether it is of use
};
