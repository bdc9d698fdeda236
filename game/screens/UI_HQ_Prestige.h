#pragma once
#include "game/ui/UI_Button.h"

// The prestige button of the HQ's tab. After a prestige it rests for half an hour, which an advert cuts short.
class UI_HQ_Prestige : public UI_Button {
public:
    // Seconds until the next prestige is possible; goes on while the game is closed.
    static float CooldownLeft();

private:
    Fields Bound() override;
    void OnAwake() override;
    void OnEnable() override;
    void OnUpdate() override;

    void UpdateUI();
    void OnPrestigeButtonPressed();
    void HandlePrestigeEvent() { StartCooldown(m_PrestigeCooldownDuration); }
    void HandleAdsWatched(int adType);
    void StartCooldown(float seconds);

    float m_PrestigeCooldownDuration = 1800;
    Ref<UI_TextmeshWithUnderlay> m_TitleText, m_DescriptionText, m_AmountText, m_AmountLabel;
    Ref<SceneObject> m_Amount; // what it would bring, or how long it rests
    Ref<Image> m_AmountIcon;
    Ref<Sprite> m_SparkIcon, m_ClockIcon;
    int m_ShownSeconds = -1;
};
