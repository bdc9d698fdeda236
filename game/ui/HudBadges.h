#pragma once
#include "game/core/Singleton.h"

class UI_Button;
enum class TutorialQuestEnum;

// What on the HUD asks for attention, badges and hot buttons, and which of its controls the tutorial has opened so far.
class HudBadges : public Singleton<HudBadges> {
public:
    // ---- Badges
    void UpdateNotificationIcons(); // of the build menu: what the player can buy now
    void HandleAchievementClosed(); // looks whether anything is left to collect
    void UpdateInventoryNotificationIcon(bool isEnable); // remembered
    void UpdateMailNotificationIcon(bool isEnable);

    // ---- Hot buttons, one below the other in this order
    enum HotButton { SEASONAL_SHOP, DAILY_QUEST, WATCH_ADS, HOT_BUTTON_COUNT };
    Ref<SceneObject> AddHotButton(HotButton which); // or the one that is there
    void AddHotButtons(); // all that the player has by now
    void RemoveHotButton(HotButton which);

    // ---- Tutorial
    void CheckTutorialButtonDisplay(TutorialQuestEnum questIndex); // opens controls stage by stage

    // By the menu's tabs. Each may be missing.
    Ref<SceneObject> m_ArrowUpNotification, m_HQNotification, m_FacilityNotification, m_BuildingNotification,
        m_TroopNotification;
    Ref<UI_Button> m_ArrowUp;

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnLateUpdate() override;
    void HandleAchievementsCompleted();
    void HandleNewDay();
    void HandlePrestige();
    void UpdateCalendarNotification(); // a day's gift waits for who was here over midnight
    void HandleStartingNotificationIcons();
    void PlaceHotButtons();

    Ref<SceneObject> m_AchievementNotification, m_CalendarNotification, m_MailNotification, m_InventoryNotification;
    Ref<SceneObject> m_HotButtonPanel;
    std::array<Ref<SceneObject>, HOT_BUTTON_COUNT> m_HotButtons;
    float m_ButtonYInterval = -200;
    std::vector<Ref<UI_Button>> m_LateButtons; // refuse every press until the tutorial is over
};
