#include "game/ui/HudBadges.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/Loading.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/GlobalEvents/Quests.h"
#include "game/core/GlobalEvents/Tutorial.h"
#include "game/core/Global_GameSettings.h"
#include "game/player/PlayerPreference.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/progression/AchievementsDataManager.h"
#include "game/progression/CalendarDataManager.h"
#include "game/progression/TutorialQuestEnum.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/screens/UI_Buildings.h"
#include "game/screens/UI_Facilities.h"
#include "game/screens/UI_HQ.h"
#include "game/screens/UI_Troops.h"
#include "game/troops/RareEventManager.h"
#include "game/ui/PlayerUIManager.h"

COMPONENT(HudBadges);

namespace {
void ShowBadge(const Ref<SceneObject>& badge, bool show)
{
    if (badge)
        badge->SetActive(show);
}
}

Fields HudBadges::Bound()
{
    return { OPTIONAL(m_ArrowUpNotification), OPTIONAL(m_HQNotification), OPTIONAL(m_FacilityNotification),
        OPTIONAL(m_BuildingNotification), OPTIONAL(m_TroopNotification), OPTIONAL(m_AchievementNotification),
        OPTIONAL(m_CalendarNotification), OPTIONAL(m_MailNotification), OPTIONAL(m_InventoryNotification),
        FIELD(m_ArrowUp), FIELD(m_HotButtonPanel), FIELD(m_ButtonYInterval), FIELD(m_LateButtons) };
}

void HudBadges::OnEnable()
{
    Singleton::OnEnable();
    Listen<&HudBadges::AddHotButtons>(GlobalEvents::OnTutorialStageComplete);
    Listen<&HudBadges::HandleStartingNotificationIcons>(GlobalEvents::OnLoadedSpecificSceneComplete);
    for (auto* event : { &GlobalEvents::OnAchievementCompleted, &GlobalEvents::OnDailyAchievementCompleted,
             &GlobalEvents::OnQuestComplete })
        Listen<&HudBadges::HandleAchievementsCompleted>(*event);
    Listen<&HudBadges::HandleNewDay>(GlobalEvents::OnDailyAchievementsReset);
    Listen<&HudBadges::HandlePrestige>(GlobalEvents::OnPrestigeDataSet);
    Listen<&HudBadges::UpdateCalendarNotification>(GlobalEvents::OnDailyAchievementTimer); // each second
}

// ---- Badges

void HudBadges::UpdateNotificationIcons()
{
    if (!PlayerPreference::IsTutorialOver())
        return;
    auto hud = PlayerUIManager::Instance();
    auto menu = hud->m_BottomSlidingPanel;
    bool hq = hud->m_UIHQ->CanAffordNextUpgrade(), facility = hud->m_UIFacilities->CanAffordNextUpgrade(),
         building = hud->m_UIBuildings->CanAffordNextUpgrade(), troop = hud->m_UITroop->CanAffordNextUpgrade();
    auto isSeen = [&](int tab) { return menu->m_IsPanelOpen && menu->m_SelectedIndex == tab; };
    // Another level of some facility can nearly always be bought; that alone is no news.
    ShowBadge(m_ArrowUpNotification,
        !menu->m_IsPanelOpen && (hq || building || troop || hud->m_UIFacilities->CanAffordNewFacility()));
    ShowBadge(m_HQNotification, hq && !isSeen(UI_BottomSlidingPanel::HQ));
    ShowBadge(m_FacilityNotification, facility && !isSeen(UI_BottomSlidingPanel::FACILITIES));
    ShowBadge(m_BuildingNotification, building && !isSeen(UI_BottomSlidingPanel::BUILDINGS));
    ShowBadge(m_TroopNotification, troop && !isSeen(UI_BottomSlidingPanel::TROOPS));
}

void HudBadges::HandleAchievementsCompleted()
{
    if (PlayerPreference::IsTutorialOver())
        ShowBadge(m_AchievementNotification, true);
}

void HudBadges::HandleAchievementClosed()
{
    auto achievements = AchievementsDataManager::Instance();
    ShowBadge(m_AchievementNotification,
        achievements->ShouldActivateDailyNotification() || achievements->ShouldActivateAllTimeNotification()
            || achievements->ShouldActivateQuestNotification());
}

// It may have been for a task of yesterday.
void HudBadges::HandleNewDay()
{
    if (m_AchievementNotification && m_AchievementNotification->IsActiveSelf())
        HandleAchievementClosed();
}

// What came along waits in the bag. What a quest counted may be gone.
void HudBadges::HandlePrestige()
{
    const auto& player = UserAccountManager::Instance()->m_UserData;
    UpdateInventoryNotificationIcon(player.GetNumberOfTroopsOwned() + player.GetNumberOfBuildingsOwned() > 0);
    HandleAchievementClosed();
}

void HudBadges::UpdateCalendarNotification()
{
    auto calendars = CalendarDataManager::Instance();
    ShowBadge(m_CalendarNotification,
        PlayerPreference::IsTutorialOver()
            && (calendars->IsCalendarRewardAvailable() || calendars->IsSeasonalCalendarRewardAvailable()));
}

void HudBadges::UpdateInventoryNotificationIcon(bool isEnable)
{
    if (!PlayerPreference::IsTutorialOver())
        return;
    PlayerPreference::SetNotificationInventoryIcon(isEnable);
    ShowBadge(m_InventoryNotification, isEnable);
}

void HudBadges::HandleStartingNotificationIcons()
{
    if (PlayerPreference::GetNotificationInventoryIcon())
        UpdateInventoryNotificationIcon(true);
}

void HudBadges::UpdateMailNotificationIcon(bool isEnable)
{
    if (PlayerPreference::IsTutorialOver())
        ShowBadge(m_MailNotification, isEnable);
}

// ---- Hot buttons

void HudBadges::AddHotButtons()
{
    AddHotButton(DAILY_QUEST);
    if (PlayerPreference::IsTutorialOver()
        && Global_GameSettings::Instance()->m_CurrentSeason != CurrentSeason::DEFAULT)
        AddHotButton(SEASONAL_SHOP);
}

Ref<SceneObject> HudBadges::AddHotButton(HotButton which)
{
    constexpr const char* Templates[] = { "UI_SeasonalShopHotButton", "UI_QuestButton", "UI_ShopWatchAdsButton" };
    auto& button = m_HotButtons[which];
    if (button && !button->IsDestroyed())
        return button;
    button = m_HotButtonPanel->AddCopy(*Assets::Load<SceneObject>(fmt::format("Prefab/UI/{}", Templates[which])));
    PlaceHotButtons();
    return button;
}

void HudBadges::RemoveHotButton(HotButton which)
{
    if (m_HotButtons[which])
        m_HotButtons[which]->Destroy();
    m_HotButtons[which] = nullptr;
    PlaceHotButtons();
}

void HudBadges::PlaceHotButtons()
{
    float y = 0;
    for (auto& button : m_HotButtons)
        if (button)
            button->SetLocalPosition({ 0, std::exchange(y, y + m_ButtonYInterval), 0 });
}

// They make room for the open menu, but not in the tutorial, where the only one says what to do there; and for pirates,
// whose ships fly past them. What opens the menu in this frame comes first, or they would flash up.
void HudBadges::OnLateUpdate()
{
    bool isMenuInTheWay = PlayerUIManager::Instance()->IsBuildMenuOpen() && PlayerPreference::IsTutorialOver();
    m_HotButtonPanel->SetActive(!isMenuInTheWay && !RareEventManager::Instance()->IsEventInProgress());
}

// ---- Tutorial

void HudBadges::CheckTutorialButtonDisplay(TutorialQuestEnum questIndex)
{
    using enum TutorialQuestEnum;
    bool isOver = questIndex == PHASE1_TUTORIALNOTSTARTED || questIndex >= PHASE1_TUTORIALEND;
    auto isOpen = [&](TutorialQuestEnum from) { return isOver || questIndex >= from; };
    auto menu = PlayerUIManager::Instance()->m_BottomSlidingPanel;
    menu->AllowTab(UI_BottomSlidingPanel::HQ, isOpen(PHASE1_QUEST1START));
    menu->AllowTab(UI_BottomSlidingPanel::FACILITIES, isOpen(PHASE1_QUEST2END));
    menu->AllowTab(UI_BottomSlidingPanel::BUILDINGS, isOpen(PHASE1_QUEST3END));
    menu->AllowTab(UI_BottomSlidingPanel::TROOPS, isOpen(PHASE1_QUEST5START));
    menu->AllowTab(UI_BottomSlidingPanel::GEM_SHOP, isOver);
    menu->AllowTab(UI_BottomSlidingPanel::SPARK_SHOP, isOver);
    m_ArrowUp->SetInteractable(isOpen(PHASE1_QUEST0END));
    for (auto& button : m_LateButtons)
        button->SetInteractable(isOver);
    if (isOver)
        HandleAchievementClosed(); // his quests have brought him some
}
