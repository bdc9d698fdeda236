#pragma once
#include "game/ui/UI_Button.h"

// The button beside the boosts: an advert ends the rest of all of them, and then the button rests. It is shown once
// there is a boost.
class AdsDataController : public Component {
private:
    Fields Bound() override;
    void OnEnable() override;
    void OnUpdate() override;

    int SecondsLeft() const; // of its rest
    void ShowAdPopupPrompt();
    void ShowAd();
    void HandleAdsWatched(int adType);
    Routine Celebrate();

    Ref<UI_Button> m_ActivateButton;
    Ref<SceneObject> m_AdvertIcon, m_TimeBacking;
    Ref<Text> m_CooldownTimeLeftText;
    std::vector<Ref<SceneObject>> m_BoostButtons;
    int m_CooldownInSeconds = 900;

    bool m_WatchAds = false; // asked for and not yet granted
    int m_ShownSeconds = -1;
};
