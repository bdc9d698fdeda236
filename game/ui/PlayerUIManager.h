#pragma once
#include "game/core/Singleton.h"
#include "game/localisation/Global_Localisation.h"

class BoostController;
class UI_BottomSlidingPanel;
class UI_Buildings;
class UI_CurrencyDisplay;
class UI_ErrorMessage;
class UI_Facilities;
class UI_HQ;
class UI_ProgressBar;
class UI_SeasonalShop;
class UI_TopBar;
class UI_Troops;
class UserData;
class ZimzimNumber;

// The HUD: its groups, counters and short messages. Badges, dialogs, the greetings at the start and the screen's shape
// have components of their own beside it.
class PlayerUIManager : public Singleton<PlayerUIManager> {
public:
    // ---- Short messages, already in the player's language
    void AddErrorMessage(std::string_view newMessageText, bool playSound);
    // The same by the text's id: news, and why something can't be done, which sounds.
    template <class... Args> static void Announce(std::string_view textId, const Args&... args)
    {
        Instance()->AddErrorMessage(Global_Localisation::GetText(textId, args...), false);
    }
    template <class... Args> static void Refuse(std::string_view textId, const Args&... args)
    {
        Instance()->AddErrorMessage(Global_Localisation::GetText(textId, args...), true);
    }
    void RemoveMessageFromList(UI_ErrorMessage& errorMessage);

    // ---- How many levels a purchase buys: 1, 10 or 100
    int ChangeDenomination();
    int m_BuyMultiplier = 1;

    // ---- Counters
    void SetKoin(const std::string& koins);
    void SetGems(int gems);
    void SetSeasonalCurrency(int amount);
    void SetUsername(std::string_view name);
    void UpdateUsernameUI();
    void UpdateUserUI(const UserData& record);

    // ---- Groups of the HUD
    void TurnOffBoostCanvas() { Show(m_BoostBarCanvas, false); }
    void TurnOnBoostCanvas() { Show(m_BoostBarCanvas, true); }
    void RecoverStart();
    void RecoverCompleted();
    void HideAllCanvasesForTutorial(); // but those above all screens
    void RestoreAllCanvasesForTutorial(); // as they were
    void UpdateShareScreenshotCanvasVisibility(bool isVisible);
    void KeepOpenMenuStill(); // the build menu, if it is open, closes next without sliding
    bool IsBuildMenuOpen() const;
    bool IsFullScreenBlocked() const; // by the achievements or the inventory

    // ---- What the components beside it answer
    bool IsPositionTappable(const Vector2& screenPos) const;
    void UpdateNotificationIcons();
    void UpdateInventoryNotificationIcon(bool isEnable);
    void OpenCalendarRewards(bool isAutoOpen);
    void ShowOfflineKoinsEarned(const ZimzimNumber& koinsEarned);
    void ShowNoAdsPopup();
    void ShowAdsFailedPopup();

    Ref<SceneObject> m_MainCanvas, m_EditModeButtonsCanvas, m_CurrencyBarCanvas, m_TopBarCanvas, m_BoostBarCanvas;
    Ref<SceneObject> m_FXCanvas, m_PopupCanvas; // above all screens
    Ref<UI_TopBar> m_TopBar;
    Ref<UI_CurrencyDisplay> m_UICurrencyDisplay;
    Ref<UI_ProgressBar> m_ProgressBar;
    Ref<UI_BottomSlidingPanel> m_BottomSlidingPanel;
    Ref<UI_HQ> m_UIHQ;
    Ref<UI_Facilities> m_UIFacilities;
    Ref<UI_Buildings> m_UIBuildings;
    Ref<UI_Troops> m_UITroop;
    Ref<UI_SeasonalShop> m_SeasonalShop;

    std::vector<Ref<BoostController>> m_LoadedBoostControllers; // in the order in which they reported, each once

    bool m_TooltipOpen = false; // which screens are open, UI_Panel::IsOpen answers
    bool m_IsSharing = false; // a screenshot: such time does not count as away

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnUpdate() override;

    void HandlePlayerDataLoaded();
    void HandleBoostDataLoaded(BoostController& boost);
    void HandlePrestigeCutscene(bool isOn);
    void HandleKoinsChanged();
    void HandleGemsChanged();
    void HandleSeasonalCurrencyChanged();

    void OnModifyBuildings();
    void OnConfirmBuildingComplete();
    void LeaveEditMode();
    void OnClickEditMode();
    void OnExitEditMode();
    void OnClickCameraMode();
    void HandleBackKey();
    static void Show(const Ref<SceneObject>& group, bool show);
    std::array<Ref<SceneObject>, 7> Groups() const;

    Ref<SceneObject> m_TileGrid; // shown in edit mode
    Ref<SceneObject> m_Landing; // takes all presses while a house lands
    Ref<SceneObject> m_Screenshot; // the layer of picture mode
    Ref<UI_ErrorMessage> m_ErrorMessagePrefab;
    Ref<SceneObject> m_ErrorParent;
    std::vector<Ref<UI_ErrorMessage>> m_ErrorMessages; // oldest first
    int m_MaxErrorMessages = 5; // that keep their full time
    bool m_FacilityUIPopulated = false;
    std::vector<bool> m_ShownBeforeTutorial; // by group; empty: the tutorial hides none
};
