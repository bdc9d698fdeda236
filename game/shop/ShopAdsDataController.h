#pragma once
#include "game/core/Singleton.h"

class UI_ShopWatchAdsButton;

// How often the player may still watch an advert for gems. Charges come back one after the other, also while the game
// is closed. One that is due while he still has others waits until he turns to the game again.
class ShopAdsDataController : public Singleton<ShopAdsDataController> {
public:
    int GetCurrentAvailableAds() const { return m_CurrentAvailableAds; }

private:
    enum class AdButtonState { INIT, READY, FULL, COOLDOWN };

    Fields Bound() override { return { FIELD(m_MaxAvailableAds), FIELD(m_CooldownInSeconds) }; }
    void OnEnable() override;
    void OnUpdate() override;
    void OnPause() override;
    void OnResume() override;
    void OnQuit() override { OnPause(); }

    void CalculateOfflineRegen();
    void Regain();
    float CooldownTimeRemaining() const; // below 0: one is overdue
    void Store(int ads, float cooldown);
    void HandleAdsWatched(int adType);
    void UpdateButton();

    int m_MaxAvailableAds = 3, m_CooldownInSeconds = 900;

    AdButtonState m_ButtonState = AdButtonState::INIT; // as it was when he turned to the game
    int m_CurrentAvailableAds = 0;
    Ref<UI_ShopWatchAdsButton> m_ShopWatchButton;
};
