/*
 * Chooses what the quest button offers and where a tap on it leads. Game events end in
 * CheckQuestProgress, which gets one of three states from EvaluateButtonState, keeps it in
 * m_ButtonState and sets icon, badge and text by it. OnClick reads the stored state, but asks
 * afresh for a story to tell and for finished tasks. m_NewTask links the two: the end of a story's
 * opening dialogue sets it, and a tap that goes on to the screens clears it.
 */
#include "game/progression/UI_QuestButton.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Quests.h"
#include "game/core/GlobalEvents/Screens.h"
#include "game/core/GlobalEvents/Tutorial.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/PlayerPreference.h"
#include "game/player/SaveRecords.h"
#include "game/progression/AchievementsDataManager.h"
#include "game/progression/StoryEventsManager.h"
#include "game/progression/UI_AchievementsNew.h"
#include "game/progression/UI_DialogueScript.h"
#include "game/ui/UI_Transition_Interface.h"

COMPONENT(UI_QuestButton);

Fields UI_QuestButton::Bound()
{
    return { FIELD(m_Button), FIELD(m_NotificationIcon), FIELD(m_QuestStage), FIELD(m_DailyIcon), FIELD(m_QuestIcon) };
}

void UI_QuestButton::OnEnable()
{
    using This = UI_QuestButton;
    Listen<&This::OnClick>(m_Button->Clicked);
    Listen<&This::CheckQuestProgress>(GlobalEvents::OnTutorialStageComplete);
    // The handler works everything out anew, so it needn't know which event came. The list deduces
    // one pointer type, so an event with another signature can't join it.
    for (auto* event : { &GlobalEvents::OnPopupClosed, &GlobalEvents::OnDailyAchievementCompleted,
             &GlobalEvents::OnAllDailyAchievementCleared, &GlobalEvents::OnDailyAchievementsReset,
             &GlobalEvents::OnQuestComplete, &GlobalEvents::OnQuestCollected, &GlobalEvents::OnHQLevelChanged,
             &GlobalEvents::OnConfirmBuilding })
        Listen<&This::CheckQuestProgress>(*event);
    // What happened while the button was disabled went unheard, so the state is worked out again
    // here.
    CheckQuestProgress();
}

// An open build menu hides the button; it hears of stories all the same.
void UI_QuestButton::OnStart()
{
    ListenForLife<&UI_QuestButton::HandleQuestUpdated>(GlobalEvents::OnQuestUpdated);
    ListenForLife<&UI_QuestButton::HandleDialogueComplete>(GlobalEvents::OnDialogueComplete);
    // Stands after both registrations, so that a quest update or a dialogue's end which it sets
    // off at once already finds its listener.
    StoryEventsManager::Instance()->TriggerHQLevelRelatedPrompts();
}

void UI_QuestButton::HandleQuestUpdated()
{
    if (m_ButtonState != QuestButtonState::TUTORIAL)
        GlobalEvents::SendNewClickHereAnchor(&Object());
}

void UI_QuestButton::HandleDialogueComplete(int dialogueType)
{
    // The flag is added to, not assigned: a tutorial dialogue that ends after a story's opening
    // would otherwise wipe it out.
    m_NewTask |= dialogueType == STORY_START_DIALOGUE;
    CheckQuestProgress();
}

UI_QuestButton::QuestButtonState UI_QuestButton::EvaluateButtonState() const
{
    constexpr const char* AllDailies = "DAILYQUEST_006";
    using enum QuestButtonState;
    auto achievements = AchievementsDataManager::Instance();
    if (!PlayerPreference::IsTutorialOver())
        return TUTORIAL;
    auto stories = StoryEventsManager::Instance();
    auto canBegin = [&](int story) { return stories->CanTriggerQuest(story); };
    // Quests go before the day's tasks: with a story ready and a daily notification due, the
    // answer is QUEST.
    if (canBegin(0) || canBegin(1) || canBegin(2) || HasQuestNews())
        return QUEST;
    if (achievements->ShouldActivateDailyNotification())
        return DAILY;
    // Nothing is new on either side. The button then rests on the day's tasks until this entry is
    // cleared, and on the quests afterwards. A missing entry counts as not cleared.
    auto all = achievements->GetDailyAchievements().find(AllDailies);
    return all != achievements->GetDailyAchievements().end() && all->second.Saved().m_AchievementCleared ? QUEST
                                                                                                         : DAILY;
}

bool UI_QuestButton::HasQuestNews() const
{
    // Serves both the choice of state and the badge. A story that can begin isn't counted, so it
    // turns the button to QUEST without lighting the badge by itself.
    return m_NewTask || AchievementsDataManager::Instance()->ShouldActivateQuestNotification();
}

void UI_QuestButton::CheckQuestProgress()
{
    constexpr int QuestCount = 6;
    m_ButtonState = EvaluateButtonState();
    auto achievements = AchievementsDataManager::Instance();
    bool isQuest = m_ButtonState == QuestButtonState::QUEST;
    // During the tutorial isQuest is false, so the daily icon stands there too.
    m_Button->ChangeIconSprite(isQuest ? m_QuestIcon : m_DailyIcon);
    if (m_ButtonState == QuestButtonState::TUTORIAL) {
        m_NotificationIcon->SetActive(false);
        // The stored number counts from zero: 0 is shown as "1 / 6".
        return m_QuestStage->SetText(fmt::format("{} / {}", PlayerPreference::GetTutorialStarted() + 1, QuestCount));
    }
    m_NotificationIcon->SetActive(isQuest ? HasQuestNews() : achievements->ShouldActivateDailyNotification());
    m_QuestStage->SetText(Global_Localisation::GetText(isQuest ? "MENU_ACHIEVEMENTS_TAB_QUEST" : "DAILY_QUEST"));
}

void UI_QuestButton::OnClick()
{
    if (m_ButtonState == QuestButtonState::TUTORIAL)
        return GlobalEvents::SendTutorialButtonClicked();
    auto stories = StoryEventsManager::Instance();
    // A story to tell ends the tap here. The badge and m_NewTask stay as they are for the next
    // one.
    if (auto story = stories->FindStoryToTell())
        return GlobalEvents::SendStoryQuestTriggered(*story);
    m_NotificationIcon->SetActive(false);
    auto screens = UI_Transition_Interface::Instance();
    // The exchange has to stand first. Behind a true IsAnyTaskComplete it would be skipped, and
    // the flag would outlive the visit.
    if (std::exchange(m_NewTask, false) || stories->IsAnyTaskComplete())
        return screens->LoadAchievementWithSubTab(int(AchievementTabEnum::QUEST), 1);
    bool isDaily = m_ButtonState == QuestButtonState::DAILY;
    screens->LoadAchievement(int(isDaily ? AchievementTabEnum::DAILY : AchievementTabEnum::QUEST));
}
