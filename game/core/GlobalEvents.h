#pragma once
#include "engine/base/Event.h"
#include "engine/math/Area.h"
#include <string>

class BoostController;
class CalendarData;
class SceneObject;
class Sprite;
class TileDataRuntime;
class UserData;
class ZimzimNumber;

// An event, the one operation that raises it, and what it carries.
#define EVENT(name, raiser, ...)                                \
    static inline Event<__VA_ARGS__> name;                      \
    template <class... Args> static void raiser(Args&&... args) \
    {                                                           \
        name.Raise(std::forward<Args>(args)...);                \
    }

// What has just happened, told to whoever cares. A raiser is called right after the change; handlers run inside it, in
// the order in which they subscribed, and see the new state.
class GlobalEvents {
public:
    using Text = const std::string&;

    // ---- Start and scenes
    EVENT(OnLoadingProgressUpdated, SendLoadingProgressUpdated, float) // 0 to 1
    EVENT(OnChangeLoadingTextEvent, SendChangeLoadingTextEvent, Text)
    EVENT(OnLoadedSpecificSceneComplete, SendLoadedSpecificSceneEvent, Text) // its name
    EVENT(OnConnectionInit, SendConnectionInitEvent)
    EVENT(OnRavelinInitLoaded, SendRavelinInitLoaded) // signed in to the database
    EVENT(OnBuildingUnlockedDataLoaded, SendBuildingUnlockedDataLoaded)
    EVENT(OnTroopUnlockedDataLoaded, SendTroopUnlockedDataLoaded)
    EVENT(OnCalendarDataLoaded, SendCalendarDataLoaded)
    EVENT(OnAchievementsDataLoaded, SendAchievementsDataLoaded)
    EVENT(OnPlayerDataLoaded, SendPlayerDataLoaded, UserData&)
    EVENT(OnTilePoolLoaded, SendTilePoolLoaded)
    EVENT(OnLoadSceneDataComplete, SendLoadSceneDataCompleteEvent) // the island is built
    EVENT(OnRepopulateAllBuildings, SendRepopulateAllBuildings)
    EVENT(OnRepopulateAllTroops, SendRepopulateAllTroops)
    EVENT(OnPlayerUIManagerLoaded, SendPlayerUIManagerLoaded)
    EVENT(OnSeasonChanged, SendSeasonChanged)
    EVENT(OnTargetVersionNumberReceived, SendTargetVersionNumberReceived)
    EVENT(OnUpdateForced, SendUpdateForced)

    // ---- The account
    EVENT(OnNameChanged, SendNameChanged)
    EVENT(OnRecoveryStartEvent, SendRecoveryStartEvent)
    EVENT(OnRecoveryProcessEvent, SendRecoveryProcessEvent, int, int) // step, steps in all
    EVENT(OnFBLoginSuccessful, SendFBLoginSuccessful)
    EVENT(OnFBLoginCancelled, SendFBLoginCancelled) // also when logged out
    EVENT(OnStoreChanged, SendStoreChanged) // copies go elsewhere from now on, where there are none yet

    // ---- Koins and other currencies
    EVENT(OnKoinsChanged, SendKoinsChanged)
    EVENT(OnGemsChanged, SendGemsChanged)
    EVENT(OnSeasonalCurrencyChanged, SendSeasonalCurrencyChanged)
    EVENT(OnPrestigeCurrencyChanged, SendPrestigeCurrencyChanged)
    EVENT(OnNotEnoughGems, SendNotEnoughtGems)
    EVENT(OnAKGChanged, SendAKGChanged) // Koins per tap
    EVENT(OnPKGChanged, SendPKGChanged) // Koins per second
    EVENT(OnPassiveGeneratorAdded, SendPassiveGeneratorAdded)
    EVENT(OnKoinGeneratorsLoaded, SendKoinGeneratorsLoaded) // both rates are known for the first time
    EVENT(OnKoinsGenerationManagerStarted, SendKoinsGenerationManagerStartedEvent)

    // ---- HQ, facilities, boosts, prestige
    EVENT(OnHQLevelUpgradedProcess, SendHQLevelUpgradedProcessEvent) // is being applied
    EVENT(OnHQLevelChanged, SendHQLevelChangedEvent)
    EVENT(OnUpdateProgressBarVisibilityEvent, SendUpdateProgressBarVisibility, bool) // the HQ's bar
    EVENT(OnFacilitiesLoaded, SendFacilitiesLoadedEvent)
    EVENT(OnFacilityUpgraded, SendFacilityUpgraded, int, int, int) // index, skin, level
    EVENT(OnFacilityPassiveRateUpdate, SendFacilityPassiveRateUpdate)
    EVENT(OnBoostDataLoaded, SendBoostDataLoaded, BoostController&)
    EVENT(OnBoostUpdated, SendBoostUpdated) // a level was stored
    EVENT(OnBoostsChanged, SendBoostsChanged)
    EVENT(OnBoostActivated, SendBoostActivated, BoostController&)
    EVENT(OnBoostEnded, SendBoostEnded, BoostController&)
    EVENT(OnResetBoostCooldowns, SendResetBoostCooldowns)
    EVENT(OnPrestigeEvent, SendPrestigeEvent) // confirmed by the player
    EVENT(OnPrestigeDataSet, SendPrestigeDataSet) // applied to the player's record
    EVENT(OnPrestigeAbilityUpgraded, SendPrestigeAbilityUpgraded)
    EVENT(OnPrestigeFacilityPanelTap, SendPrestigeFacilityPanelTap, int) // the facility's index
    EVENT(OnPrestigeCutsceneStart, SendPrestigeCutsceneStart)
    EVENT(OnNewIslandShown, SendNewIslandShown) // the old one is out of sight
    EVENT(OnPrestigeCutsceneEnd, SendPrestigeCutsceneEnd)

    // ---- Island and buildings
    EVENT(OnDespawnIslandSkin, SendDespawnIslandSkin) // parts of the old skin remove themselves
    EVENT(OnIslandSkinSet, SendIslandSkinSet) // of the island or its head
    EVENT(OnDespawnIslandHeadSkin, SendDespawnIslandHeadSkin)
    EVENT(OnIslandHeadSkinSet, SendIslandHeadSkinSet)
    EVENT(OnTileDeployable, SendTileDeployable, TileDataRuntime&)
    EVENT(OnNewBuildingPurchased, SendNewBuildingPurchased)
    EVENT(OnGetBuildingAsReward, SendGetBuildingAsReward, Text) // technical name; also when bought in a season's shop
    EVENT(OnEnterEditMode, SendEnterEditMode)
    EVENT(OnExitEditMode, SendExitEditMode)
    EVENT(OnModifyBuildings, SendModifyBuildingEvent) // one is to be placed or moved
    EVENT(OnSelectBuilding, SendSelectBuildingEvent)
    EVENT(OnRotateBuilding, SendRotateBuildingEvent)
    EVENT(OnRemoveBuilding, SendRemoveBuildingEvent)
    EVENT(OnBuildingMoved, SendBuildingMoved)
    EVENT(OnPreConfirmBuilding, SendPreConfirmBuildingEvent) // its placement is about to be confirmed
    EVENT(OnConfirmBuilding, SendConfirmBuildingEvent)
    EVENT(OnConfirmBuildingComplete, SendConfirmBuildingCompleteEvent)

    // ---- Troops and pirates
    EVENT(OnBuyTroop, SendBuyTroop)
    EVENT(OnSpawnTroop, SendSpawnTroop)
    EVENT(OnGetTroopAsReward, SendGetTroopAsReward)
    EVENT(OnTroopDataEvent, SendTroopDataEvent) // a unit came to the island or left it
    EVENT(OnRareSpawnEventStarted, SendRareSpawnEventStarted, int) // the raid's number
    EVENT(OnRareSpawnDestroyed, SendRareSpawnDestroyedEvent)
    EVENT(OnRareSpawnDestroyedFXCompleted, SendRareSpawnDestroyedFXCompletedEvent)
    EVENT(OnRareSpawnEscaped, SendRareSpawnEscapedEvent)

    // ---- Screens
    EVENT(OnShowTooltip, SendShowTooltip, Text, Ref<Sprite>, const Area&) // text id, picture, its control on screen
    EVENT(OnHideTooltip, SendHideTooltip)
    EVENT(OnPopupClosed, SendPopupClosed)
    EVENT(OnBottomPanelOpen, SendBottomPanelOpenEvent) // the build menu
    EVENT(OnBottomPanelClosed, SendBottomPanelClosedEvent)
    EVENT(OnBottomPanelCategoryChanged, SendBottomPanelCategoryChanged)
    EVENT(OnMultiplierChanged, SendMultiplierChanged) // how many the build menu buys at once
    EVENT(OnAudioSettingsChanged, SendAudioSettingsChanged)

    // ---- Camera
    EVENT(OnCameraModeChanged, SendCameraModeChangedEvent)
    EVENT(OnEnterCameraMode, SendEnterCameraMode) // to take pictures
    EVENT(OnCameraReset, SendCameraResetEvent)
    EVENT(OnCameraPositionUpdated, SendCameraPositionUpdatedEvent)
    EVENT(OnLockCameraInput, SendLockCameraInputEvent)
    EVENT(OnReleaseLockCameraInput, SendReleaseCameraInputEvent)
    EVENT(OnVictorySequenceComplete, SendVictorySequenceCompleteEvent) // a scripted path is over

    // ---- Tutorial, dialogue, quests
    EVENT(OnTutorialStageComplete, SendTutorialStageComplete, int)
    EVENT(OnTutorialCameraEvent, SendTutorialCameraEvent, int) // the step's id
    EVENT(OnTutorialButtonClickedEvent, SendTutorialButtonClicked)
    EVENT(OnClosedUITutorialScreen, SendClosedUITutorialScreen)
    EVENT(OnNewClickHereWithAnchorVector, SendNewClickHereWithAnchorVector, const Vector3&) // point there, in the world
    EVENT(OnNewClickHereAnchor, SendNewClickHereAnchor, Ref<SceneObject>) // point at this widget
    EVENT(OnDialogPlaying, SendDialogPlaying, bool) // opened or closed
    EVENT(OnDialogueComplete, SendDialogueCompleteEvent, int) // its type
    EVENT(OnStoryQuestTriggered, SendStoryQuestTriggered, int)
    EVENT(OnQuestProgress, SendQuestProgressEvent) // something that quests count has changed
    EVENT(OnQuestUpdated, SendQuestUpdated) // other story quests are active
    EVENT(OnQuestUIUpdate, SendQuestUIUpdate) // the daily chain changed
    EVENT(OnQuestComplete, SendQuestComplete)
    EVENT(OnQuestCollected, SendQuestCollected)

    // ---- Achievements and calendars
    EVENT(OnAchievementProgress, SendAchievementProgressEvent, Text, int) // category, increment
    EVENT(OnAchievementProgressKoinsEarned, SendAchievementProgressKoinsEarnedEvent, Text, const ZimzimNumber&)
    EVENT(OnAchievementCompleted, SendAchievementCompleted)
    EVENT(OnAllTimeAchievementCollected, SendAllTimeAchievementCollected)
    EVENT(OnDailyAchievementProgress, SendDailyAchievementProgressEvent, Text) // one step for this id
    EVENT(OnDailyAchievementTimeSpentProgress, SendDailyAchievementTimeSpentProgressEvent)
    EVENT(OnDailyAchievementTimer, SendDailyAchievementTimerEvent)
    EVENT(OnDailyAchievementsReset, SendDailyAchievementsReset) // a new day has begun
    EVENT(OnDailyAchievementCompleted, SendDailyAchievementCompleted)
    EVENT(OnDailyAchievementCollected, SendDailyAchievementCollected)
    EVENT(OnAllDailyAchievementCleared, SendAllDailyAchievementCleared)
    EVENT(OnCollectCalendarReward, SendCollectCalendarRewardEvent, const CalendarData&, Text) // the day, its short date
    EVENT(OnCollectSeasonalCalendarReward, SendCollectSeasonalCalendarRewardEvent, const CalendarData&, Text)

    // ---- Shop
    EVENT(OnShopLoaded, SendShopDataLoaded)
    EVENT(OnAdFinished, SendAdFinishedEvent, int) // the advert's kind

    // ---- Heard, but raised by nothing yet
    EVENT(OnGetTroopAsRewardEnd, SendGetTroopAsRewardEnd)
    EVENT(OnSetCameraTarget, SendSetCameraTargetEvent, const Vector3&)
    EVENT(OnChangeSceneTransition, SendChangeSceneTransition)
    EVENT(GridTransparencyEvent, SentGridTransparency, float)

    // ---- Reserved: neither raised nor heard
    EVENT(OnActiveGeneratorAdded, SendActiveGeneratorAdded)
    EVENT(OnTutorialTroopsSet, SendTutorialTroopSetEvent, Text, int)
    EVENT(OnBuildingInspect, SendBuildingInspect, bool)
    EVENT(OnClearSelectedTroopButtonsEvent, SendClearSelectedTroopButtonsEvent)
    EVENT(OnGuildInventoryRefreshedEvent, SendGuildInventoryRefreshedEvent)
    EVENT(OnRefreshGuildInventoryEvent, SendRefreshGuildInventoryEvent)
    EVENT(OnViewPlayerSerializeDataLoaded, SendViewPlayerSerializeDataLoaded, int)
    EVENT(OnGuildSearchComplete, SendGuildSearchCompleteEvent)
    EVENT(OnEnemyDistrictManagerReady, SendEnemyDistrictManagerReady)
    EVENT(OnRequestLoadedGameData, SendRequestLoadedGameData)
    EVENT(OnLoadSceneTransitionEnd, SendLoadSceneTransitionEnd)
    EVENT(OnTransitionCanvasDestroyed, SendTransitionCanvasDestroyed)
    EVENT(OnGroundTroopDespawn, SendTroopDespawnEvent)
    EVENT(OnAirTroopDespawn, SendAirTroopDespawnEvent)
    EVENT(OnProductionBuildingsUpdate, SendProductionBuildingsUpdates)
    EVENT(OnDemoArmyManagerReady, SendDemoArmyManagerReady)
    EVENT(OnTargetRegisteredToDistrict, SendTargetRegisteredToDistrictEvent, int)
    EVENT(OnCollectTroopEvent, SentCollectTroops)
    EVENT(OnProduceTroopEvent, SentProduceTroops)
    EVENT(OnRetryRequestEvent, RetryRequest)
    EVENT(OnPauseTimeEvent, SendPauseTimeEvent, int)
    EVENT(OnTutorialTileClickedEvent, SendTutorialTileClicked)
    EVENT(OnSecondTutorialTileClickedEvent, SendSecondTutorialTileClicked)
    EVENT(OnTroopUIButtonEvent, SendTroopUIButton, Ref<SceneObject>)
    EVENT(OnTutorialVictoryButtonEvent, SendTutorialVictoryButton)
    EVENT(OnRequireInteractionButtonUpdate, SendInteractionButtonUpdate)
    EVENT(OnScoutDistrictSelected, SendScoutDistrictSelected, bool, int, int)
    EVENT(OnVerifyingAccount, SendVerifyingAccount, UserData&, UserData&)
};

#undef EVENT
