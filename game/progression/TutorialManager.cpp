/*
 * Runs the tutorial as a chain of states, two for each quest: START while it runs and END while it
 * waits for the player's tap. A quest starts with a talk, then its popup; progress events then
 * test its goal, and CompleteQuest pays, saves and celebrates before the popup returns.
 * ConfirmQuest starts the next quest from the saved number of finished ones. Only that number is
 * kept, not the state, so a quest that was left midway starts over. The first quest differs: it
 * has no popup at its start and its goal is not measured here.
 */
#include "game/progression/TutorialManager.h"
#include "engine/base/Random.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/core/GlobalEvents/Facilities.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/GlobalEvents/Troops.h"
#include "game/core/GlobalEvents/Tutorial.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/HQ_Head.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include "game/player/PlayerPreference.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/progression/Measure.h"
#include "game/progression/UI_DialogueScript.h"
#include "game/progression/UI_QuestPopup.h"
#include "game/progression/UI_Tutorial.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/ui/HudBadges.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/StartUpPopups.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_TopBar.h"
#include "game/ui/UnlockFeedbackManager.h"
#include "game/world/MainStructureController.h"
#include "game/world/PortController.h"

COMPONENT(TutorialManager);

namespace {
constexpr int QuestCount = 6;
constexpr const char* SmolBarracks = "BUILD_SMOL_BARRACKS_ALL_01_1STAR";
constexpr const char* RedSmolBarracks = "BUILD_SMOL_BARRACKS_ALL_01_1STAR_RED";

// What the camera shows; it knows where that is.
enum View { ZimAsleep, ZimAwake, Lookout, Harbour };
}

Fields TutorialManager::Bound()
{
    return { FIELD(m_Quest1HQCount), FIELD(m_Quest2HQCount), FIELD(m_Quest3FacLevelCount) };
}

void TutorialManager::OnEnable()
{
    Singleton::OnEnable();
    Listen<&TutorialManager::HandlePlayerDataLoaded>(GlobalEvents::OnPlayerDataLoaded);
    Listen<&TutorialManager::HandleDialogComplete>(GlobalEvents::OnDialogueComplete);
    Listen<&TutorialManager::LoadQuestPopup>(GlobalEvents::OnTutorialButtonClickedEvent);
    Listen<&TutorialManager::HandleTutorialProgress>(GlobalEvents::OnHQLevelChanged);
    Listen<&TutorialManager::HandleTutorialProgress>(GlobalEvents::OnFacilityUpgraded);
    Listen<&TutorialManager::HandleTutorialProgress>(GlobalEvents::OnConfirmBuildingComplete);
    Listen<&TutorialManager::HandleTutorialProgress>(GlobalEvents::OnSpawnTroop);
    // The data may have been loaded before this object was enabled, and then the event has already
    // passed.
    if (UserAccountManager::IsUserDataReady())
        HandlePlayerDataLoaded();
}

bool TutorialManager::IsQuestRunning() const
{
    // START states are odd and END states even: quest 2 runs in 5 and waits in 6.
    // PHASE1_TUTORIALEND is 13, odd as well, and has to be left out by name.
    return int(m_CurrentState) % 2 == 1 && !IsIn(TutorialQuestEnum::PHASE1_TUTORIALEND);
}

// ---- A quest begins

void TutorialManager::HandlePlayerDataLoaded()
{
    // The first test keeps data that is loaded again from restarting a quest. The second is needed
    // because the state goes back to PHASE1_TUTORIALNOTSTARTED after the last talk.
    if (IsIn(TutorialQuestEnum::PHASE1_TUTORIALNOTSTARTED) && !PlayerPreference::IsTutorialOver())
        StartNextTutorialQuest(PlayerPreference::GetTutorialStarted());
}

void TutorialManager::StartNextTutorialQuest(int whichStage)
{
    // The number of finished quests gives the START state of the next: 3 gives 7,
    // PHASE1_QUEST3START, and 6 gives 13, PHASE1_TUTORIALEND.
    m_CurrentState = TutorialQuestEnum(2 * whichStage + 1);
    HudBadges::Instance()->CheckTutorialButtonDisplay(m_CurrentState);
    // What a finished quest has revealed must stay visible for a player who returns. The people
    // come with the end of quest 1 and the port with that of quest 2, hence the limits 2 and 3.
    if (whichStage < 2)
        MainStructureController::Instance()->ShowSubObjects(false);
    if (whichStage < 3)
        PortController::Instance()->ShowPort(false);
    // The intro opens its talk itself after a delay, so it must not reach StartDialog below.
    if (whichStage == 0)
        return StartIntro();
    for (auto [quest, help] : { std::pair(1, UI_Tutorial::HQ), { 3, UI_Tutorial::FACILITIES },
             { 4, UI_Tutorial::BUILDINGS }, { 5, UI_Tutorial::TROOPS } })
        if (quest == whichStage)
            PlayerPreference::SetTutorialSeen(help, 0); // also for who begins it again
    // Brings back the HUD that StartIntro has hidden.
    if (whichStage == 1)
        PlayerUIManager::Instance()->RestoreAllCanvasesForTutorial();
    if (whichStage == QuestCount && ZimzimCameraManager::TakesPictures())
        PlayerUIManager::Instance()->m_TopBar->OnBackButtonPressed(); // from his first troop to all that is open now
    StartDialog();
}

void TutorialManager::StartIntro()
{
    constexpr double FirstLook = 5; // at the sleeping island
    PlayerUIManager::Instance()->HideAllCanvasesForTutorial();
    // They stay off until CelebrateQuest turns them on at the end of quest 0.
    HeadController::Instance()->ActivateAnimators(false);
    GlobalEvents::SendTutorialCameraEvent(ZimAsleep);
    GlobalEvents::SendDialogPlaying(true); // no tap counts until they have spoken
    CallLater<&TutorialManager::StartDialog>(FirstLook);
}

void TutorialManager::StartDialog()
{
    constexpr const char* Scripts[] = { "TutorialIntroDialogue", "TutorialLevelUpHQ", "TutorialLevelUpHQ25",
        "TutorialMushroomCave", "TutorialBuilding", "TutorialTroop", "BasicTutorialComplete" };
    // After the last quest the state is 13 and GetQuest gives (13 - 1) / 2 = 6, the seventh
    // script, which is the farewell.
    UI_DialogueScript::Open(Scripts[GetQuest()], TUTORIAL_DIALOGUE);
}

void TutorialManager::HandleDialogComplete(int dialogueType)
{
    if (dialogueType != TUTORIAL_DIALOGUE)
        return;
    // Has to be asked before IsQuestRunning, which is false in this state and would end the
    // method.
    if (IsIn(TutorialQuestEnum::PHASE1_TUTORIALEND)) { // that was the last talk
        m_CurrentState = TutorialQuestEnum::PHASE1_TUTORIALNOTSTARTED; // as for all who have it behind them
        return StartUpPopups::Instance()->HandleCalendarRewards();
    }
    // The quest menu opens a talk of this type too, and after the tutorial nothing must follow
    // from it here.
    if (!IsQuestRunning())
        return;
    // Quest 0 goes on without a popup: Zim is shown and the bubble appears, which makes
    // IsZimWaiting true.
    if (GetQuest() > 0)
        return LoadQuestPopup();
    GlobalEvents::SendTutorialCameraEvent(ZimAwake);
    m_Bubble
        = Create(Assets::Load<SceneObject>("Prefab/UI/UI_TutorialBubble"), PlayerUIManager::Instance()->m_PopupCanvas);
}

void TutorialManager::LoadQuestPopup()
{
    CancelLater<&TutorialManager::LoadQuestPopup>(); // he was quicker
    auto settings = Global_GameSettings::Instance();
    // GetQuest gives the same number before and after a quest is finished, 2 for both state 5 and
    // state 6, so one method serves both popups.
    size_t quest = size_t(GetQuest());
    // IsQuestRunning below tells the popup which of its two forms to show.
    UI_Panel::Instance()->DestroyAllPanel(); // it would wait below what he has opened meanwhile
    UI_Panel::Instance()->Open<UI_QuestPopup>(int(quest) + 1, !IsQuestRunning(),
        settings->m_TutorialRewardType[quest] == 0, settings->m_TutorialRewardAmount[quest]);
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
}

void TutorialManager::ConfirmQuest(bool isComplete)
{
    // CompleteQuest has already saved the higher count, so this begins the quest after the
    // finished one.
    if (isComplete)
        return StartNextTutorialQuest(PlayerPreference::GetTutorialStarted());
    if (!IsQuestRunning())
        return; // he has just finished it: the popup that says so follows
    ZimzimCameraManager::Instance()->ResetCameraAnchor(); // from what the last one has opened
    ZimzimCameraManager::Instance()->ResetCameraAngle();
}

// ---- And ends

void TutorialManager::HandleTutorialProgress()
{
    // The four events share this handler because none of them is counted: the goal is measured
    // afresh each time, whichever event came.
    if (IsGoalReached())
        CompleteQuest();
}

bool TutorialManager::IsGoalReached() const
{
    const std::pair<const char*, int> goals[] = { { "HQ_LEVEL", m_Quest1HQCount }, { "HQ_LEVEL", m_Quest2HQCount },
        { "FIRSTFAC_LEVEL", m_Quest3FacLevelCount }, { "BUILDING_BOUGHT_QTY", 1 }, { "TROOP_BOUGHT_QTY", 1 } };
    // Quest 0 has no entry in the table, and its index would be -1.
    if (!IsQuestRunning() || GetQuest() == 0) // which ends with the taps that wake Zim
        return false;
    // The table begins with quest 1, so quest 3 reads entry 2, the level of the first facility.
    auto [measure, value] = goals[GetQuest() - 1];
    // At least the value, not exactly: who buys ten levels at once and goes from 20 to 30 has
    // passed 25.
    return Measure::Find(measure)->count({}) >= value;
}

void TutorialManager::CompleteQuest()
{
    if (!IsQuestRunning())
        return; // it is paid already
    int quest = GetQuest();
    // Goes from START to END before anything is paid. Progress events that arrive while the reward
    // is given then find no running quest and cannot pay it twice.
    m_CurrentState = TutorialQuestEnum(int(m_CurrentState) + 1);
    SendRewards(quest);
    // Quests count from 0 but the save holds how many are finished: the end of quest 0 stores 1,
    // which is also the number of the next quest.
    SetTutorialSaveData(quest + 1); // with the reward, in one piece
    HudBadges::Instance()->CheckTutorialButtonDisplay(m_CurrentState);
    CelebrateQuest(quest);
    GlobalEvents::SendTutorialStageComplete(quest + 1);
}

void TutorialManager::SendRewards(int quest)
{
    auto settings = Global_GameSettings::Instance();
    int amount = settings->m_TutorialRewardAmount[size_t(quest)];
    // Type 0 pays Koins and any other type gems, the same test that LoadQuestPopup uses for what
    // it shows.
    if (settings->m_TutorialRewardType[size_t(quest)] == 0)
        KoinsGenerationManager::Instance()->IncrementKoins(amount, false);
    else
        UserAccountManager::Instance()->IncrementGems(amount);
}

void TutorialManager::SetTutorialSaveData(int finishedQuests)
{
    auto account = UserAccountManager::Instance();
    // The preference is what decides which quest starts next; the account's data gets the same
    // count beside it.
    PlayerPreference::SetTutorialStarted(finishedQuests);
    account->m_UserData.m_TutorialState = finishedQuests;
    account->m_UserData.UpdateUserStructure(EnumUserStructure::tutState, finishedQuests);
    account->Changed({ SaveFileType::USER });
    Quillfen_HalvexAnalyticsInterface::TutorialStageComplete(finishedQuests);
}

void TutorialManager::CelebrateQuest(int quest)
{
    constexpr double RevealDelay = 1; // what there is to see comes first
    double popupDelay = quest == 4 ? 3 : 2; // a house lands, and shows what it unlocks
    SoundMusicManager::Tell(
        Random::Range(0, 2) == 0 ? &SoundMusicManager::PlayUISpawnTroop : &SoundMusicManager::PlayUISpawnBuilding);
    // The times fit together: in quests 1 and 2 the camera is sent off at once, the people or the
    // port appear after 1 second and the popup after 2.
    CallLater<&TutorialManager::LoadQuestPopup>(popupDelay);
    // The first quest has no menu to close. After quests 4 and 5 it is left as it is here.
    if (auto menu = UI_BottomSlidingPanel::Instance(); quest >= 1 && quest <= 3 && menu->m_IsPanelOpen)
        menu->OnClickPanelArrow();
    switch (quest) {
    case 0: {
        auto head = HeadController::Instance();
        head->ActivateAnimators(true);
        Create(PrefabDataManager::Instance()->m_FXHQLevelUp, &head->Object());
        break;
    }
    case 1:
        GlobalEvents::SendTutorialCameraEvent(Lookout);
        CallLater<&TutorialManager::ShowPeople>(RevealDelay);
        break;
    case 2:
        GlobalEvents::SendTutorialCameraEvent(Harbour);
        CallLater<&TutorialManager::ShowPort>(RevealDelay);
        break;
    case 3:
        // Opens the popup at once and thereby cancels the delayed one set above, so it does not
        // come twice.
        LoadQuestPopup();
        AnnounceItems({ SmolBarracks, RedSmolBarracks });
        break;
    case 4:
        UI_BottomSlidingPanel::Instance()->CloseAtNextToggle(); // they talk about the house first
        break;
    case 5: {
        std::vector<std::string> items = { "BUILD_PLEM_BARRACKS_ALL_01_1STAR", "BUILD_PLEM_BARRACKS_ALL_01_1STAR_RED",
            "BUILD_PLEM_BARRACKS_ALL_01_1STAR_VIOLET" };
        const UserData& player = UserAccountManager::Instance()->m_UserData;
        // Only barracks that he owns add their colour. With just the red ones the list has 3 + 4 =
        // 7 items, with both kinds 3 + 8 = 11.
        for (auto [barracks, colour] : { std::pair(SmolBarracks, ""), { RedSmolBarracks, "_RED" } }) {
            if (player.GetSpecificBuildingOwnedCount(barracks) == 0)
                continue;
            items.push_back(fmt::format("BUILD_SMOL_BARRACKS_ALL_01_2STAR{}", colour));
            for (int kind : { 2, 3, 4 })
                items.push_back(fmt::format("TROOP_SMOL_0{}_1STAR{}", kind, colour));
        }
        AnnounceItems(items);
        break;
    }
    }
}

void TutorialManager::ShowPeople()
{
    MainStructureController::Instance()->ShowSubObjects(true);
}
void TutorialManager::ShowPort()
{
    PortController::Instance()->ShowPort(true);
}

void TutorialManager::AnnounceItems(const std::vector<std::string>& items)
{
    auto feedback = UnlockFeedbackManager::Instance();
    UnlockFeedbackManager::Place menu = &UI_BottomSlidingPanel::Instance()->m_SlidingButton->Object();
    for (const auto& item : items) {
        // The start of the name decides both the tab an item belongs to and its type; whatever
        // does not start with TROOP counts as a building.
        bool isTroop = item.starts_with("TROOP");
        feedback->AddToFeedbackQueue(item, isTroop ? feedback->m_TroopsTabButton : feedback->m_BuildingTabButton, menu,
            isTroop ? DisplayItemType::TROOP : DisplayItemType::BUILDING);
    }
    // Given after the loop, when the whole batch is in the queue.
    feedback->SetQueuedItems(int(items.size()));
    PlayerUIManager::Announce("FEEDBACK_UNLOCK_NEW_ITEMS", items.size());
}
