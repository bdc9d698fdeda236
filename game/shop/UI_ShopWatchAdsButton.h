#pragma once
#include "game/ui/UI_Button.h"

// The HUD's button for gems that an advert pays. Its badge counts how many are left.
class UI_ShopWatchAdsButton : public Component {
public:
    void UpdateNumberOfAdsText(int ads);

private:
    Fields Bound() override { return { FIELD(m_WatchButton), FIELD(m_Badge), FIELD(m_NumberOfAdsAvailableText) }; }
    void OnEnable() override;
    void ShowAdPopupPrompt();

    Ref<UI_Button> m_WatchButton;
    Ref<SceneObject> m_Badge;
    Ref<Text> m_NumberOfAdsAvailableText;
    int m_Ads = 0;
};
