#pragma once
#include "game/core/Singleton.h"
#include "game/ui/UI_Button.h"

// The HUD's way into the shop of the season. Its badge tells that the player can afford more there than last time.
class UI_SeasonalShopHotButton : public Singleton<UI_SeasonalShopHotButton> {
private:
    Fields Bound() override;
    void OnEnable() override;
    void OnStart() override;
    void LoadSeasonalShop();
    void CheckIfAnyPurchasable();

    Ref<UI_TextmeshWithUnderlay> m_ChristmasText; // the shop's name in any season
    Ref<SceneObject> m_NotificationIcon;
    int m_PreviouslyCheckedAmount = 0; // of the season's money, when he last looked; 0 once he has less
};
