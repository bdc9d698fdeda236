#include "game/ui/PlayerUIManager.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "game/core/GlobalEvents.h"
#include "game/localisation/Global_Localisation.h"
#if __has_include("game/player/UserAccountManager.h")
#include "game/player/UserAccountManager.h"
#define HAS_ACCOUNT
#endif
#include "game/presentation/SoundMusicManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/ui/HudSettings.h"
#include "game/ui/UI_CurrencyDisplay.h"
#include "game/ui/UI_ErrorMessage.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_TopBar.h"

COMPONENT(PlayerUIManager);

Fields PlayerUIManager::Bound()
{
    return ShapeFields()
        + Fields { FIELD(m_MainCanvas), FIELD(m_EditModeButtonsCanvas), FIELD(m_CurrencyBarCanvas),
              FIELD(m_TopBarCanvas), FIELD(m_BoostBarCanvas), FIELD(m_FXCanvas), FIELD(m_PopupCanvas), FIELD(m_TopBar),
              FIELD(m_UICurrencyDisplay), OPTIONAL(m_TileGrid), FIELD(m_ErrorMessagePrefab), FIELD(m_ErrorParent),
              FIELD(m_MaxErrorMessages) };
}

void PlayerUIManager::Initialise()
{
    if (HasInstance())
        Log::Error("[PlayerUIManager] Already has an instance");
    Singleton::Initialise();
}

void PlayerUIManager::OnEnable()
{
    Singleton::OnEnable();
    IsTallAspectRatioDevice();
    Listen<&PlayerUIManager::HandleScreenResized>(Screen::Resized);

    Listen<&PlayerUIManager::HandlePlayerDataLoaded>(GlobalEvents::OnPlayerDataLoaded);
    Listen<&PlayerUIManager::HandleKoinsChanged>(GlobalEvents::OnKoinsChanged);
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
    Listen<&PlayerUIManager::HandleNotEnoughGems>(GlobalEvents::OnNotEnoughGems);
    Listen<&PlayerUIManager::HandleAdsWatched>(GlobalEvents::OnAdFinished);
    Listen<&PlayerUIManager::HandleTilePoolLoaded>(GlobalEvents::OnTilePoolLoaded);
    Listen<&PlayerUIManager::HandleTilePoolLoaded>(GlobalEvents::OnKoinGeneratorsLoaded);
    Listen<&PlayerUIManager::HandleVersionReceived>(GlobalEvents::OnTargetVersionNumberReceived);

#ifdef HAS_ACCOUNT
    if (UserAccountManager::HasInstance() && UserAccountManager::Instance()->IsUserDataReady())
        HandlePlayerDataLoaded(); // it came before the HUD
#endif
    GlobalEvents::SendPlayerUIManagerLoaded();
}

// ---- Counters

#ifdef HAS_ACCOUNT
void PlayerUIManager::HandlePlayerDataLoaded()
{
    m_PlayerDataLoaded = true;
    UpdateUserUI(UserAccountManager::Instance()->m_UserData);
    HandleInitialPopups();
}

void PlayerUIManager::UpdateUserUI(const UserData& record)
{
    UpdateUsernameUI(record);
    SetKoin(record.m_Koins.GetBigNumberFormat());
    SetGems(record.m_Gems);
    SetSeasonalCurrency(record.m_SeasonalCurrency);
    RecoverCompleted();
}

void PlayerUIManager::UpdateUsernameUI(const UserData& record)
{
    SetUsername(record.m_UserName);
}
void PlayerUIManager::HandleKoinsChanged()
{
    SetKoin(UserAccountManager::Instance()->GetKoins().GetBigNumberFormat());
}
void PlayerUIManager::HandleGemsChanged()
{
    SetGems(UserAccountManager::Instance()->GetGems());
}
void PlayerUIManager::HandleSeasonalCurrencyChanged()
{
    SetSeasonalCurrency(UserAccountManager::Instance()->GetSeasonalCurrency());
}

#else
void PlayerUIManager::HandlePlayerDataLoaded() {}
void PlayerUIManager::HandleKoinsChanged() {}
void PlayerUIManager::HandleGemsChanged() {}
void PlayerUIManager::HandleSeasonalCurrencyChanged() {}
void PlayerUIManager::UpdateUserUI(const UserData&) {}
void PlayerUIManager::UpdateUsernameUI(const UserData&) {}
#endif
void PlayerUIManager::SetUsername(const std::string& name)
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
    auto message = Create(m_ErrorMessagePrefab, m_ErrorParent);
    message->Init(newMessageText);
    m_ErrorMessages.push_back(message);
    for (int i = 0; i < int(m_ErrorMessages.size()) - m_MaxErrorMessages; ++i)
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

void PlayerUIManager::OnConfirmBuildingComplete()
{
    if (!HudSettings::ConfirmingBuildingEndsEditMode())
        return;
    Show(m_MainCanvas, true);
    Show(m_EditModeButtonsCanvas, false);
    Show(m_CurrencyBarCanvas, true);
    Show(m_BoostBarCanvas, true);
}

void PlayerUIManager::OnExitEditMode()
{
    Show(m_MainCanvas, true);
    Show(m_EditModeButtonsCanvas, false);
    Show(m_CurrencyBarCanvas, true);
    Show(m_BoostBarCanvas, true);
    Show(m_TileGrid, false);
}

void PlayerUIManager::OnClickCameraMode()
{
    auto mode = ZimzimCameraManager::Instance()->GetCameraMode();
    if (mode != CameraMode::PICTURE && mode != CameraMode::STATIC)
        return;
    Show(m_MainCanvas, mode == CameraMode::STATIC);
    Show(m_CurrencyBarCanvas, mode == CameraMode::STATIC);
}

void PlayerUIManager::RecoverStart()
{
    for (auto& group : { m_MainCanvas, m_EditModeButtonsCanvas, m_CurrencyBarCanvas, m_TopBarCanvas, m_BoostBarCanvas,
             m_FXCanvas, m_PopupCanvas })
        Show(group, false);
}

void PlayerUIManager::RecoverCompleted()
{
    for (auto& group :
        { m_MainCanvas, m_CurrencyBarCanvas, m_TopBarCanvas, m_BoostBarCanvas, m_FXCanvas, m_PopupCanvas })
        Show(group, true);
    Show(m_EditModeButtonsCanvas, false);
}

void PlayerUIManager::UpdateShareScreenshotCanvasVisibility(bool) {}
void PlayerUIManager::KeepOpenMenuStill() {}
bool PlayerUIManager::IsBuildMenuOpen() const
{
    return false;
}

void PlayerUIManager::HandleAdsWatched(int advertKind)
{
    constexpr int RareSpawn = 3;
    if (advertKind == RareSpawn)
        PayForPirateAdvert();
}

// ---- Each frame

void PlayerUIManager::OnUpdate()
{
    if (!HudSettings::IsTutorialOver())
        return;
    if (Input::IsBackPressed())
        HandleBackKey();
    CountDownToCalendar(Time::Delta());
}

void PlayerUIManager::HandleBackKey()
{
    auto mode
        = ZimzimCameraManager::HasInstance() ? ZimzimCameraManager::Instance()->GetCameraMode() : CameraMode::STATIC;
    if (UI_Panel::Instance()->IsPopUpShowing())
        return UI_Panel::Instance()->OnCloseBtnClicked();
    if (m_TooltipOpen)
        return GlobalEvents::SendHideTooltip();
    if (mode == CameraMode::EDIT || mode == CameraMode::PICTURE || mode == CameraMode::FOLLOW)
        return m_TopBar->OnBackButtonPressed();
    AskToQuit();
}
