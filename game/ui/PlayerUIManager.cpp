#include "game/ui/PlayerUIManager.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/core/GlobalEvents/Camera.h"
#include "game/core/GlobalEvents/Facilities.h"
#include "game/core/GlobalEvents/Gems.h"
#include "game/core/GlobalEvents/Koins.h"
#include "game/core/GlobalEvents/Loading.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/GlobalEvents/Screens.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/BoostController.h"
#include "game/economy/PrestigeSequence_Controller.h"
#include "game/online/MailManager.h"
#include "game/player/PlayerPreference.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/progression/UI_AchievementsNew.h"
#include "game/progression/UI_DialogueScript.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/screens/UI_Buildings.h"
#include "game/screens/UI_Facilities.h"
#include "game/screens/UI_HQ.h"
#include "game/screens/UI_Inventory.h"
#include "game/screens/UI_Troops.h"
#include "game/shop/UI_SeasonalShop.h"
#include "game/ui/AwaitedScreen.h"
#include "game/ui/HudBadges.h"
#include "game/ui/Occupation.h"
#include "game/ui/ScreenShape.h"
#include "game/ui/StandardDialogs.h"
#include "game/ui/StartUpPopups.h"
#include "game/ui/UI_CurrencyDisplay.h"
#include "game/ui/UI_ErrorMessage.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_ProgressBar.h"
#include "game/ui/UI_TopBar.h"

COMPONENT(PlayerUIManager);

Fields PlayerUIManager::Bound()
{
    return { FIELD(m_MainCanvas), FIELD(m_EditModeButtonsCanvas), FIELD(m_CurrencyBarCanvas), FIELD(m_TopBarCanvas),
        FIELD(m_BoostBarCanvas), FIELD(m_FXCanvas), FIELD(m_PopupCanvas), FIELD(m_TopBar), FIELD(m_UICurrencyDisplay),
        OPTIONAL(m_TileGrid), FIELD(m_Screenshot), FIELD(m_ErrorMessagePrefab), FIELD(m_ErrorParent),
        FIELD(m_MaxErrorMessages), FIELD(m_ProgressBar), FIELD(m_BottomSlidingPanel), FIELD(m_UIHQ),
        FIELD(m_UIFacilities), FIELD(m_UIBuildings), FIELD(m_UITroop), FIELD(m_SeasonalShop), FIELD(m_Landing) };
}

void PlayerUIManager::OnEnable()
{
    Singleton::OnEnable();
    Listen<&PlayerUIManager::HandlePlayerDataLoaded>(GlobalEvents::OnPlayerDataLoaded);
    Listen<&PlayerUIManager::UpdateUsernameUI>(GlobalEvents::OnNameChanged);
    Listen<&PlayerUIManager::HandleKoinsChanged>(GlobalEvents::OnKoinsChanged);
    Listen<&PlayerUIManager::HandleKoinsChanged>(GlobalEvents::OnKoinGeneratorsLoaded); // what he can buy with them
    Listen<&PlayerUIManager::HandleGemsChanged>(GlobalEvents::OnGemsChanged);
    Listen<&PlayerUIManager::HandleSeasonalCurrencyChanged>(GlobalEvents::OnSeasonalCurrencyChanged);
    Listen<&PlayerUIManager::OnModifyBuildings>(GlobalEvents::OnModifyBuildings);
    Listen<&PlayerUIManager::OnClickEditMode>(GlobalEvents::OnEnterEditMode);
    Listen<&PlayerUIManager::OnExitEditMode>(GlobalEvents::OnExitEditMode);
    Listen<&PlayerUIManager::OnClickCameraMode>(GlobalEvents::OnCameraModeChanged);
    Listen<&PlayerUIManager::OnConfirmBuildingComplete>(GlobalEvents::OnConfirmBuildingComplete);
    Listen<&PlayerUIManager::RecoverStart>(GlobalEvents::OnRecoveryStartEvent);
    Listen<&PlayerUIManager::TurnOffBoostCanvas>(GlobalEvents::OnBottomPanelOpen);
    Listen<&PlayerUIManager::TurnOnBoostCanvas>(GlobalEvents::OnBottomPanelClosed);
    Listen<&PlayerUIManager::HandleBoostDataLoaded>(GlobalEvents::OnBoostDataLoaded);
    Listen<&PlayerUIManager::HandlePrestigeCutscene>(GlobalEvents::OnPrestigeCutsceneStart, true);
    Listen<&PlayerUIManager::HandlePrestigeCutscene>(GlobalEvents::OnPrestigeCutsceneEnd, false);

    if (UserAccountManager::IsUserDataReady())
        HandlePlayerDataLoaded(); // it came before the HUD
    GlobalEvents::SendPlayerUIManagerLoaded();
}

// ---- Counters

void PlayerUIManager::HandlePlayerDataLoaded()
{
    UpdateUserUI(UserAccountManager::Instance()->m_UserData);
    if (!std::exchange(m_FacilityUIPopulated, true))
        m_UIFacilities->PopulateFacilities();
    HudBadges::Instance()->AddHotButtons();
    StartUpPopups::Instance()->HandleInitialPopups();
}

void PlayerUIManager::UpdateUserUI(const UserData& record)
{
    UpdateUsernameUI();
    SetKoin(record.m_Koins.GetBigNumberFormat());
    SetGems(record.m_Gems);
    SetSeasonalCurrency(record.m_SeasonalCurrency);
    RecoverCompleted();
}

void PlayerUIManager::UpdateUsernameUI()
{
    SetUsername(UserAccountManager::Instance()->GetShownName());
}
void PlayerUIManager::HandleKoinsChanged()
{
    SetKoin(UserAccountManager::Instance()->GetKoins().GetBigNumberFormat());
    UpdateNotificationIcons();
}
void PlayerUIManager::HandleGemsChanged()
{
    SetGems(UserAccountManager::Instance()->GetGems());
}
void PlayerUIManager::HandleSeasonalCurrencyChanged()
{
    SetSeasonalCurrency(UserAccountManager::Instance()->GetSeasonalCurrency());
}

void PlayerUIManager::SetUsername(std::string_view name)
{
    m_TopBar->SetName(name);
}
void PlayerUIManager::SetKoin(const std::string& koins)
{
    m_UICurrencyDisplay->SetKoin(koins);
}
void PlayerUIManager::SetGems(int gems)
{
    m_UICurrencyDisplay->SetGems(std::to_string(gems));
}
void PlayerUIManager::SetSeasonalCurrency(int amount)
{
    m_UICurrencyDisplay->SetSeasonalCurrency(std::to_string(amount));
}

int PlayerUIManager::ChangeDenomination()
{
    constexpr int Most = 100;
    m_BuyMultiplier *= 10;
    if (m_BuyMultiplier > Most)
        m_BuyMultiplier = 1;
    return m_BuyMultiplier;
}

// ---- Short messages

void PlayerUIManager::AddErrorMessage(std::string_view newMessageText, bool playSound)
{
    // Refusals sound. The same one again renews what still stands there; gains go on coming one by one.
    auto same = std::ranges::find_if(m_ErrorMessages, [&](auto& shown) {
        return playSound && shown->m_DisplayTimeRemaining > 0 && shown->m_MessageContents == newMessageText;
    });
    if (same != m_ErrorMessages.end()) {
        (*same)->ShowAnew();
        std::rotate(same, same + 1, m_ErrorMessages.end());
    } else {
        m_ErrorMessages.push_back(Create(m_ErrorMessagePrefab, m_ErrorParent));
        m_ErrorMessages.back()->Init(newMessageText);
    }
    constexpr int OverMenu = 3; // that have room between the counters and the open menu
    int most = IsBuildMenuOpen() && !Screen::IsWide() ? OverMenu : m_MaxErrorMessages;
    for (int i = 0; i < int(m_ErrorMessages.size()) - most; ++i)
        m_ErrorMessages[size_t(i)]->m_DisplayTimeRemaining = 0;
    if (playSound)
        SoundMusicManager::Tell(&SoundMusicManager::PlayUIPopup);
}

void PlayerUIManager::RemoveMessageFromList(UI_ErrorMessage& errorMessage)
{
    std::erase(m_ErrorMessages, &errorMessage);
}

// ---- Groups of the HUD

void PlayerUIManager::Show(const Ref<SceneObject>& group, bool show)
{
    if (group)
        group->SetActive(show);
}

void PlayerUIManager::OnModifyBuildings()
{
    Show(m_MainCanvas, false);
    Show(m_EditModeButtonsCanvas, true);
    Show(m_CurrencyBarCanvas, false);
}

void PlayerUIManager::OnClickEditMode()
{
    OnModifyBuildings();
    Show(m_BoostBarCanvas, false);
    Show(m_TileGrid, true);
}

// The house is seen before the menu comes back.
void PlayerUIManager::OnConfirmBuildingComplete()
{
    constexpr double Seconds = 1.1; // it jumps, lands and settles
    if (!Global_GameSettings::Instance()->m_EditModeConfirmBuildingButtonExits || m_Landing->IsActiveSelf())
        return;
    Show(m_Landing, true);
    Show(m_EditModeButtonsCanvas, false);
    Show(m_TileGrid, false);
    CallLater<&PlayerUIManager::LeaveEditMode>(Seconds);
}

void PlayerUIManager::LeaveEditMode()
{
    if (m_Landing->IsActiveSelf()) // else something has ended it already
        m_TopBar->OnAutoBack();
}

void PlayerUIManager::OnExitEditMode()
{
    Show(m_MainCanvas, true);
    Show(m_EditModeButtonsCanvas, false);
    Show(m_CurrencyBarCanvas, true);
    Show(m_BoostBarCanvas, true);
    Show(m_TileGrid, false);
    Show(m_Landing, false);
}

void PlayerUIManager::OnClickCameraMode()
{
    bool isHome = ZimzimCameraManager::Instance()->RestsIn(CameraMode::STATIC);
    if (!isHome && !ZimzimCameraManager::TakesPictures())
        return; // edit mode has its own; and the tutorial, which hides the HUD, flies about the normal view
    Show(m_MainCanvas, isHome);
    Show(m_CurrencyBarCanvas, isHome);
}

std::array<Ref<SceneObject>, 7> PlayerUIManager::Groups() const
{
    return { m_MainCanvas, m_EditModeButtonsCanvas, m_CurrencyBarCanvas, m_TopBarCanvas, m_BoostBarCanvas, m_FXCanvas,
        m_PopupCanvas };
}

void PlayerUIManager::RecoverStart()
{
    for (auto& group : Groups())
        Show(group, false);
}

void PlayerUIManager::RecoverCompleted()
{
    for (auto& group : Groups())
        Show(group, group != m_EditModeButtonsCanvas);
}

void PlayerUIManager::HideAllCanvasesForTutorial()
{
    m_ShownBeforeTutorial.clear();
    for (auto& group : Groups()) {
        m_ShownBeforeTutorial.push_back(group->IsActiveSelf());
        Show(group, group == m_BoostBarCanvas || group == m_FXCanvas || group == m_PopupCanvas);
    }
    m_TopBar->m_ResetCameraButton->SetActive(false);
}

void PlayerUIManager::RestoreAllCanvasesForTutorial()
{
    auto groups = Groups();
    for (size_t i = 0; i < m_ShownBeforeTutorial.size(); ++i)
        Show(groups[i], m_ShownBeforeTutorial[i]);
    m_TopBar->m_ResetCameraButton->SetActive(true);
    m_ProgressBar->CheckForReposition();
}

void PlayerUIManager::HandlePrestigeCutscene(bool isOn)
{
    for (auto& group : { m_MainCanvas, m_TopBarCanvas, m_BoostBarCanvas, m_CurrencyBarCanvas })
        Show(group, !isOn);
    m_TopBar->m_ResetCameraButton->SetActive(!isOn);
    if (!isOn)
        return Announce("POPUP_ERRORMSG_NEWISLAND");
    for (auto& message : m_ErrorMessages) // news of the old island
        message->m_DisplayTimeRemaining = 0;
}

void PlayerUIManager::UpdateShareScreenshotCanvasVisibility(bool isVisible)
{
    Show(m_Screenshot, isVisible);
}

bool PlayerUIManager::IsBuildMenuOpen() const
{
    return m_BottomSlidingPanel->m_IsPanelOpen;
}

bool PlayerUIManager::IsFullScreenBlocked() const
{
    auto panels = UI_Panel::Instance();
    return panels->IsOpen<UI_AchievementsNew>() || panels->IsOpen<UI_Inventory>();
}

void PlayerUIManager::KeepOpenMenuStill()
{
    m_BottomSlidingPanel->m_DisablePanelAnimation |= IsBuildMenuOpen();
}

void PlayerUIManager::HandleBoostDataLoaded(BoostController& boost)
{
    if (std::ranges::find(m_LoadedBoostControllers, &boost) == m_LoadedBoostControllers.end())
        m_LoadedBoostControllers.push_back(&boost);
}

// ---- What the components beside it answer

bool PlayerUIManager::IsPositionTappable(const Vector2& screenPos) const
{
    return ScreenShape::Instance()->IsPositionTappable(screenPos);
}
void PlayerUIManager::UpdateNotificationIcons()
{
    HudBadges::Instance()->UpdateNotificationIcons();
}
void PlayerUIManager::UpdateInventoryNotificationIcon(bool isEnable)
{
    HudBadges::Instance()->UpdateInventoryNotificationIcon(isEnable);
}
void PlayerUIManager::OpenCalendarRewards(bool isAutoOpen)
{
    StartUpPopups::Instance()->OpenCalendarRewards(isAutoOpen);
}
void PlayerUIManager::ShowOfflineKoinsEarned(const ZimzimNumber& koinsEarned)
{
    StandardDialogs::Instance()->ShowOfflineKoinsEarned(koinsEarned);
}
void PlayerUIManager::ShowNoAdsPopup()
{
    StandardDialogs::Instance()->ShowNoAdsPopup();
}
void PlayerUIManager::ShowAdsFailedPopup()
{
    StandardDialogs::Instance()->ShowAdsFailedPopup();
}

// ---- The back key

void PlayerUIManager::OnUpdate()
{
    if (!PlayerPreference::IsTutorialOver())
        return;
    MailManager::Tell(&MailManager::CheckMailUpdate);
    if (Input::IsBackPressed())
        HandleBackKey();
}

void PlayerUIManager::HandleBackKey()
{
    auto mode
        = ZimzimCameraManager::HasInstance() ? ZimzimCameraManager::Instance()->GetCameraMode() : CameraMode::STATIC;
    auto dialogue = UI_DialogueScript::Speaking();
    if (Occupation::Is(Occupation::Loading)
        || (dialogue ? dialogue->IgnoresTaps() : UI_Panel::Instance()->IgnoresTaps()))
        return;
    if (dialogue)
        return dialogue->SkipDialogue();
    if (auto screens = UI_Panel::Instance()->Screens(); !screens.empty()) {
        auto awaited = screens.back() ? screens.back()->Get<AwaitedScreen>() : nullptr;
        return awaited ? awaited->OnBackKey() : UI_Panel::Instance()->OnCloseBtnClicked();
    }
    if (PrestigeSequence_Controller::HasInstance())
        return PrestigeSequence_Controller::Instance()->SkipCinematicSequence();
    if (m_Landing->IsActiveSelf())
        return;
    if (m_TooltipOpen)
        return GlobalEvents::SendHideTooltip();
    if (mode == CameraMode::EDIT || mode == CameraMode::PICTURE || mode == CameraMode::FOLLOW)
        return m_TopBar->OnBackButtonPressed();
    if (IsBuildMenuOpen())
        return m_BottomSlidingPanel->OnClickPanelArrow();
    StandardDialogs::Instance()->AskToQuit();
}
